using Newtonsoft.Json;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Levels;

public sealed class LevelModeSegmentationData
{
    [JsonProperty("level_mode")] public ELevelMode LevelMode { get; set; } = ELevelMode.None;

    /// <summary>How many levels of the chain must be completed before there is a choice.</summary>
    [JsonProperty("start_level")] public int StartLevel { get; set; } = 4;

    /// <summary>And before results count.</summary>
    [JsonProperty("recording_level")] public int RecordingLevel { get; set; } = 4;
    [JsonProperty("levels_considered_count")] public int LevelsConsideredCount { get; set; } = 5;

    /// <summary>What a result is worth; the first that fits counts.</summary>
    [JsonProperty("quality_passage")] public List<LevelSegmentationQualityPassageData> QualityPassageDataList { get; set; } = [];

    /// <summary>Which masks suit which scores.</summary>
    [JsonProperty("coefficient_data")] public List<LevelSegmentationCoefficientData> CoefficientDataList { get; set; } = [];

    /// <summary>The weights of the masks, by level.</summary>
    [JsonProperty("code_data")] public List<LevelSegmentationCodeData> LevelSegmentationCodeDataList { get; set; } = [];

    public LevelSegmentationCodeData? GetCodeData(int levelNumber) =>
        LevelSegmentationCodeDataList.Find(data => data.LastSuitableLevel >= levelNumber) ?? LevelSegmentationCodeDataList.LastOrDefault();

    /// <summary>The mask whose range holds the score, or else begins nearest to it. Null when nothing is known of the offered masks.</summary>
    public LevelSegmentationCodeType? GetCodeTypeByCoefficient(float coefficient, List<LevelSegmentationCodeType>? codeTypes = null)
    {
        var candidates = CoefficientDataList.Where(data => codeTypes is null || codeTypes.Contains(data.CodeType)).ToArray();
        return (Array.Find(candidates, data => data.InRange(coefficient)) ?? candidates.MinBy(data => Math.Abs(data.CoefficientFrom - coefficient)))?.CodeType;
    }

    /// <summary>What a result is worth; 0 when no rule fits.</summary>
    public float GetRValue(LevelPassResultData result) => QualityPassageDataList.Find(data => data.IsConditionHandled(result))?.PassResult ?? 0;
}

public sealed class LevelSegmentationCoefficientData
{
    [JsonProperty("code_type")] public LevelSegmentationCodeType CodeType { get; set; }
    [JsonProperty("coefficient_from")] public float CoefficientFrom { get; set; }
    [JsonProperty("coefficient_to")] public float CoefficientTo { get; set; }

    public bool InRange(float coefficient) => coefficient >= CoefficientFrom && coefficient <= CoefficientTo;
}

public sealed class LevelSegmentationCodeData
{
    [JsonProperty("last_suitable_level")] public int LastSuitableLevel { get; set; } = int.MaxValue;
    [JsonProperty("code_value_list")] public List<LevelSegmentationCodeItemData> CodeDataList { get; set; } = [];

    public float GetCode(LevelSegmentationCodeType codeType) =>
        codeType == LevelSegmentationCodeType.Unknown ? 0 : CodeDataList.Find(item => item.CodeType == codeType)?.CodeValue ?? 0;
}

public sealed class LevelSegmentationCodeItemData
{
    [JsonProperty("code_type")] public LevelSegmentationCodeType CodeType { get; set; }
    [JsonProperty("code_value")] public float CodeValue { get; set; }
}
