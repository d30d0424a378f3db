using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Play reads the rules from the copy that the week has made of them: see <see cref="ComboDataProvider"/>.</summary>
public sealed class ComboRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("weekly_tournament_combo_data", typeof(ComboRemoteData))] public ComboRemoteData ComboRemoteData = new();
    [RemoteJSONFieldGrowthbook("weekly_tournament_combo_feedback", typeof(ComboFeedbackData))] public ComboFeedbackData ComboFeedbackData = new();

    /// <summary>The longest combos first.</summary>
    public List<ComboVisualData> ComboVisualDataList = [];

    public ComboVisualData? GetComboVisualData(int comboValue) => ComboVisualDataList.Find(data => data.ComboValue <= comboValue);
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial record ComboRemoteData
{
    [MemoryPackOrder(0), JsonProperty("is_enabled")] public bool IsEnabled { get; set; }

    /// <summary>A combo wanes while no letter comes.</summary>
    [MemoryPackOrder(1), JsonProperty("use_timeout")] public bool UseTimeOut { get; set; }

    /// <summary>Seconds for each step down.</summary>
    [MemoryPackOrder(2), JsonProperty("time_out")] public int TimeOut { get; set; }

    [MemoryPackOrder(3), JsonProperty("increase_combo")] public int IncreaseCombo { get; set; } = 1;
    [MemoryPackOrder(4), JsonProperty("decrease_combo")] public int DecreaseCombo { get; set; } = 1;
    [MemoryPackOrder(5), JsonProperty("reset_on_mistake")] public bool ResetOnMistake { get; set; } = true;

    /// <summary>Without them no combo begins.</summary>
    [MemoryPackOrder(6), JsonProperty("multiplier_settings")] public ComboMultiplierSettings? MultiplierSettings { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ComboMultiplierSettings
{
    /// <summary>The letter after so many begins a combo.</summary>
    [MemoryPackOrder(0), JsonProperty("start_combo_activation")] public int StartComboValue { get; set; }

    [MemoryPackOrder(1), JsonProperty("start_multiplier_value")] public float StartMultiplierValue { get; set; }
    [MemoryPackOrder(2), JsonProperty("increment_per_combo")] public float IncrementPerCombo { get; set; }

    public double GetMultiplier(int comboValue) => Math.Round(StartMultiplierValue + IncrementPerCombo * comboValue, 2);
}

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

/// <summary>How combos look from one length on.</summary>
public sealed class ComboVisualData
{
    public int ComboValue { get; set; }
    public Color FeedbackMainColor { get; set; } = Color.White;
    public Color FeedbackSideColor { get; set; } = Color.White;
    public Color FeedbackTriangleColor { get; set; } = Color.White;
    public Color ProgressBarColor { get; set; } = Color.White;
}
