/*
 * Builds the parameters that start, fail and complete events carry, from the record that
 * LevelSegmentationLevelDataProcessor stored under the level's id. Start events also carry the
 * results behind the choice. A complete event removes the record once its values are read. Without
 * a record the values fall back to 0, false or NoResults, and the contribution to the weight found
 * in the config.
 */
using Zarnock.Game.Meta;

namespace Zarnock.Game.Levels;

/// <summary>Tells the reports which mask a level had, and why.</summary>
public sealed class LevelSegmentationAnalyticsProcessor(
    LevelModeProvider levelModeProvider, LevelSegmentationStorageModel storageModel, LevelSegmentationConfig config,
    ILevelModeInfoProvider levelModeInfoProvider) : IAnalyticsEventParametersProvider
{
    const string NoResults = "[]";

    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData)
    {
        var isStart = analyticsEvent is EAnalyticsEvent.StartLevel or EAnalyticsEvent.StartSubLevel;
        var isComplete = analyticsEvent is EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.CompleteSubLevel;
        if (!isStart && !isComplete && analyticsEvent is not (EAnalyticsEvent.FailLevel or EAnalyticsEvent.FailSubLevel)) return null;

        var records = storageModel.Data.LevelSegmentationAnalyticsDictionary;
        var record = records.GetValueOrDefault(levelData.GetLevelId());
        var code = levelData.GetCurrentLevelVariant()?.CurrentCodeType ?? LevelSegmentationCodeType.Unknown;
        // A record saved without a choice by score has a Contribution of -1, which fails the
        // pattern, so the weight is looked up by mask. A stored 0 passes and is sent as it is.
        var parameters = new Dictionary<string, object>
        {
            ["contribution"] = record is { Contribution: >= 0 and var known } ? known : GetCurrentContribution(code),
            ["knack_score_average"] = record?.KnackScoreAverage ?? 0,
            ["code_type"] = code.ToString().ToLowerInvariant(),
        };
        if (isStart)
        {
            parameters["contribution_calculated"] = record?.ContributionCalculated ?? 0;
            parameters["results_previous"] = record is null ? NoResults : record.ResultPreviousList;
            parameters["contribution_previous"] = record is null ? NoResults : record.ContributionPreviousList;
            parameters["force_default_code_type"] = record?.ForceDefaultCodeType ?? false;
        }
        if (isComplete) records.Remove(levelData.GetLevelId());
        return parameters;
    }

    float GetCurrentContribution(LevelSegmentationCodeType code)
    {
        var levelMode = levelModeProvider.GetCurrentLevelMode();
        // Completed levels plus one, the same number that ProcessLevelData gives to GetCodeData:
        // with 7 completed, the weights that suit level 8 are read.
        var level = levelModeInfoProvider.GetLevelModeInfo(levelMode).GetCompletedLevelsCountInChain() + 1;
        return config.GetLevelModeSegmentationData(levelMode)?.GetCodeData(level)?.GetCode(code) ?? 0;
    }
}
