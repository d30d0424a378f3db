using Newtonsoft.Json;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

public class InterstitialAdCooldownData : BaseAdCooldownData
{
    [JsonProperty("enabled")] public bool IsEnabled = true;

    /// <summary>Not until this level of the campaign is won.</summary>
    [JsonProperty("available_level")] public int AvailableLevel;
    [JsonProperty("behaviour")] public EInterstitialBehaviour Behaviour;
    [JsonProperty("trigger")] public InterstitialTriggerData? TriggerData;

    /// <summary>It waits for the global cooldown, and begins it; else it knows only its own.</summary>
    [JsonIgnore] public virtual bool SharesGlobalCooldown => true;
}

public sealed record InterstitialTriggerData
{
    [JsonProperty("show_placement")] public EInterstitialShowPlacement ShowPlacement { get; init; }

    /// <summary>None stands for every mode.</summary>
    [JsonProperty("level_mode")] public ELevelMode LevelMode { get; init; } = ELevelMode.None;
}
