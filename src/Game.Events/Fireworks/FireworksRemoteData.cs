using Newtonsoft.Json;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksRemoteData
{
    public bool IsFireworksEnabled { get; set; }
    public int CompletedLevelsToUnlock { get; set; } = 8;
    public int LevelsToActivateBooster { get; set; } = 5;

    /// <summary>How many different letters are opened in a level, each in one cell.</summary>
    public int CharactersToReveal { get; set; } = 2;

    /// <summary>With none, it lasts until a level is lost.</summary>
    public float BoosterDurationMinutes { get; set; } = 60;

    /// <summary>Where the choice of letters begins: 1 with the most frequent, 0 with the rarest.</summary>
    public float RevealPercentile { get; set; } = 0.5f;

    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace, NullValueHandling = NullValueHandling.Ignore)]
    public List<ELevelMode> AvailableLevelModes { get; set; } = [ELevelMode.MonthlyEvent, ELevelMode.Endless, ELevelMode.ThematicEvent, ELevelMode.DailyTask];
}
