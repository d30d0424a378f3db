/*
 * Holds one rule for what a result is worth. LevelModeSegmentationData.GetRValue takes PassResult
 * from the first rule that fits, so a narrow rule must stand before a broad one.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Levels;

public sealed class LevelSegmentationQualityPassageData
{
    [JsonProperty("pass_result")] public float PassResult { get; set; } = 1;
    [JsonProperty("attempts_count_from")] public int AttemptsCountFrom { get; set; } = 1;
    [JsonProperty("attempts_count_to")] public int AttemptsCountTo { get; set; } = 1;

    /// <summary>Without it any help will do.</summary>
    [JsonProperty("help_data")] public LevelSegmentationHelpData? HelpData { get; set; }

    /// <summary>
    /// Both ends count: from 2 to 3 accepts 2 and 3 attempts.
    /// </summary>
    public bool IsConditionHandled(LevelPassResultData result) =>
        result.AttemptsCount >= AttemptsCountFrom && result.AttemptsCount <= AttemptsCountTo
        && (HelpData?.Compare(result.HintUsedCount, result.ReviveUsedCount) ?? true);
}
