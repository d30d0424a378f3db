/*
 * Sends rating events with the level theme, its level number and the number of showings added. In
 * Endless or ThematicEvent a current level of 8 is reported as 7.
 */
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

public sealed class RateUsAnalyticsProvider(AnalyticsProvider analytics, LevelModeProvider levelModeProvider, RateUsDataModel model)
{
    public void Send(string eventName, (string Name, object Value)? detail = null)
    {
        // These modes have moved on to the next level by now.
        var isAhead = levelModeProvider.GetCurrentLevelMode() is ELevelMode.Endless or ELevelMode.ThematicEvent;
        var parameters = new Dictionary<string, object?>
        {
            ["level_theme"] = analytics.GetLevelThemeName(),
            ["level_theme_number"] = analytics.GetThemeLevelNumber() - (isAhead ? 1 : 0),
            ["quantity"] = model.Data.ShowedTimes,
        };
        // The indexer overwrites, so a detail named like one of the members above would replace
        // it.
        if (detail is var (name, value)) parameters[name] = value;
        analytics.CustomEvent(eventName, parameters);
    }
}
