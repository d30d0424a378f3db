using Newtonsoft.Json;

namespace Zarnock.Game.Events.Gifts;

public sealed class FerrowispGiftRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; } = 5;

    /// <summary>The way to the next gift follows how much the player plays. Otherwise the milestones hold.</summary>
    [JsonProperty("use_adaptive_reward_logic")] public bool UseAdaptiveRewardLogic { get; set; }

    [JsonProperty("segment_rules")] public List<FerrowispGiftSegmentRuleData> SegmentRules { get; set; } = [];
    [JsonProperty("segments")] public List<FerrowispGiftSegmentData> Segments { get; set; } = [];
    [JsonProperty("default_segment")] public FerrowispGiftSegmentData? DefaultSegment { get; set; }
    [JsonProperty("adaptive_reward_count")] public int AdaptiveRewardCount { get; set; } = 1;
    [JsonProperty("fixed_milestones")] public List<FerrowispGiftFixedStepData> FixedMilestones { get; set; } = [];

    /// <summary>The level of the first gift after this one; -1 when there is none.</summary>
    /// <param name="levelsPerDay">What the player wins on a day on which they play.</param>
    public int GetGiftTargetLevelNumber(int level, float levelsPerDay)
    {
        if (!UseAdaptiveRewardLogic) return FixedMilestones.Find(milestone => milestone.LeveNumber > level)?.LeveNumber ?? -1;
        var name = SegmentRules.Find(rule => rule.InRange(levelsPerDay))?.Segment;
        return (Segments.Find(segment => segment.Segment == name) ?? DefaultSegment)?.Formula is { } formula
            ? level + Math.Max(formula.Offset + (int)MathF.Round(levelsPerDay * formula.Multiplier), 1)
            : -1;
    }
}

public sealed class FerrowispGiftSegmentRuleData
{
    [JsonProperty("segment")] public string Segment { get; set; } = "";
    [JsonProperty("levels_passed_avg_active_days_last_7_from")] public float LevelsActiveDaysPassedFrom { get; set; }
    [JsonProperty("levels_passed_avg_active_days_last_7_to")] public float LevelsActiveDaysPassedTo { get; set; }

    public bool InRange(float value) => value >= LevelsActiveDaysPassedFrom && value < LevelsActiveDaysPassedTo;
}

public sealed class FerrowispGiftSegmentData
{
    [JsonProperty("segment")] public string Segment { get; set; } = "";
    [JsonProperty("adaptive_reward_formula")] public FerrowispGiftAdaptiveRewardData? Formula { get; set; }
}

/// <summary>The next gift is so many levels away, and so many days of play.</summary>
public sealed class FerrowispGiftAdaptiveRewardData
{
    [JsonProperty("offset")] public int Offset { get; set; }
    [JsonProperty("multiplier")] public float Multiplier { get; set; }
}

public sealed class FerrowispGiftFixedStepData
{
    [JsonProperty("level_number")] public int LeveNumber { get; set; }
    [JsonProperty("reward_count")] public int RewardCount { get; set; }
}
