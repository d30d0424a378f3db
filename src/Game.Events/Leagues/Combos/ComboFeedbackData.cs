using MemoryPack;
using Newtonsoft.Json;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Which combos are praised. Phrases are terms of the translations.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial record ComboFeedbackData
{
    [MemoryPackOrder(0), JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    [MemoryPackOrder(1), JsonProperty("milestones")] public List<ComboFeedbackMilestonesData>? MilestonesData { get; set; }

    // Beyond the last milestone, one of these comes after each so many steps.
    [MemoryPackOrder(2), JsonProperty("repeat_pool")] public List<string>? RepeatPool { get; set; } = [];
    [MemoryPackOrder(3), JsonProperty("repeat_interval")] public int RepeatInterval { get; set; } = 5;

    /// <summary>Null for a value that earns no praise.</summary>
    public List<string>? GetPhrases(int comboValue)
    {
        var beyond = comboValue - (MilestonesData?.Max(milestone => (int?)milestone.Value) ?? 0);
        if (beyond > 0) return RepeatInterval != 0 && beyond % RepeatInterval == 0 ? RepeatPool ?? [] : null;
        return MilestonesData?.Find(milestone => milestone.Value == comboValue) is { } reached ? reached.PhraseList ?? [] : null;
    }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ComboFeedbackMilestonesData
{
    [MemoryPackOrder(0), JsonProperty("value")] public int Value { get; set; }
    [MemoryPackOrder(1), JsonProperty("phrase_list")] public List<string>? PhraseList { get; set; }
}
