/*
 * Holds the type of the level's curtains and their two counts, and turns them into parameters for
 * analytics events. The values stay until they are set again, and ResetData brings back the state
 * of a level without curtains.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Board;

/// <summary>Tells the reports of a level about its curtains.</summary>
public sealed class CurtainAnalyticsEventParametersProvider : IAnalyticsEventParametersProvider
{
    const string NoCurtains = "none";

    string m_type = NoCurtains;
    int m_curtainsTotal, m_curtainsOpened;

    public void SetData(string type, int total, int opened) => (m_type, m_curtainsTotal, m_curtainsOpened) = (type, total, opened);
    /// <summary>
    /// Type and total stay as the last SetData left them.
    /// </summary>
    public void SetOpenedCount(int opened) => m_curtainsOpened = opened;
    public void ResetData() => SetData(NoCurtains, 0, 0);

    /// <summary>
    /// Events outside this list get null, not an empty dictionary.
    /// </summary>
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) =>
        analyticsEvent is EAnalyticsEvent.StartLevel or EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.FailLevel or EAnalyticsEvent.MadeMistake
            ? GetCurtainParameters()
            : null;

    public Dictionary<string, object> GetCurtainParameters() =>
        new() { ["curtains_type"] = m_type, ["curtains_total"] = m_curtainsTotal, ["curtains_opened"] = m_curtainsOpened };
}
