using Newtonsoft.Json;

namespace Zarnock.Game.Features.Offers;

/// <summary>What a level gives for a video, when the player could use it. Saves hold the numbers, settings the names.</summary>
public enum EImpulsiveRewardedBonusType
{
    Hints = 1,
    ExtraError = 4,
    HighlightCells = 8,
}

public enum EImpulsiveRewardedBonusTriggerType
{
    MadeMistake = 0,
    SecondsAfterStart = 1,
    UsedHint = 2,
    UsedRevive = 3,
    CompleteRepeatedLetter = 4,
    ReturnToLevel = 5,
}

/// <summary>A moment of a level at which a bonus may be offered.</summary>
public sealed record ImpulsiveRewardedBonusTriggerData
{
    [JsonProperty("trigger_type")] public EImpulsiveRewardedBonusTriggerType TriggerType { get; init; }
    /// <summary>For <see cref="EImpulsiveRewardedBonusTriggerType.SecondsAfterStart"/>, the seconds.</summary>
    [JsonProperty("count")] public int Value { get; init; }
}

public sealed class ImpulsiveRewardedBonusRemoteData
{
    [JsonProperty("bonus_type")] public EImpulsiveRewardedBonusType BonusType { get; set; }
    /// <summary>Seconds for which it is offered.</summary>
    [JsonProperty("duration")] public int Duration { get; set; }
    [JsonProperty("reward_count")] public int RewardCount { get; set; } = 1;
    [JsonProperty("triggers")] public List<ImpulsiveRewardedBonusTriggerData> Triggers { get; set; } = [];
    /// <summary>Hints are offered only to a player who has no more than these.</summary>
    [JsonProperty("hints_count_less_or_equal_then")] public int CurrentHintsCount { get; set; } = -1;
}

public sealed class ImpulsiveRewardedRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    /// <summary>Levels of the campaign that must be won.</summary>
    [JsonProperty("available_level")] public int AvailableLevel { get; set; } = 30;
    [JsonProperty("limit_per_day")] public int LimitPerDay { get; set; }
    [JsonProperty("limit_per_level")] public int LimitPerLevel { get; set; }
    // Seconds of play after an offer, and after one that was taken.
    [JsonProperty("cooldown_between_show")] public int CooldownBetweenShow { get; set; }
    [JsonProperty("cooldown_between_view")] public int CooldownBetweenView { get; set; }
    [JsonProperty("bonuses")] public List<ImpulsiveRewardedBonusRemoteData> Bonuses { get; set; } = [];
}
