/*
 * Adds the fog kind to the start, completion and failure reports of a level, and nothing to other
 * events.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Board;

/// <summary>Tells the reports which kind of fog a level has.</summary>
public sealed class CellFogAnalyticsProvider(CellFogRemoteConfig config) : IAnalyticsEventParametersProvider
{
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData)
    {
        if (analyticsEvent is not (EAnalyticsEvent.StartLevel or EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.FailLevel)) return null;
        // A fog tag counts only while fog is enabled in the config. A level without a current
        // variant counts as having no fog, since null is not true.
        var hasFog = config.RemoteData.IsEnabled && levelData.GetCurrentLevelVariant()?.GetTagDataList().Exists(static tag => tag.Tag == LevelTags.Fog) == true;
        return new() { ["fog_levels"] = !hasFog ? "null" : config.RemoteData.FogType == ECellFogType.Hard ? "hard" : "light" };
    }
}
