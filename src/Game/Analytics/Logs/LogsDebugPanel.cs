/*
 * Offers debug commands that open the log window, print the current session and list the days on
 * which the player was active.
 */
using System.ComponentModel;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Analytics;

sealed class LogsDebugPanel(UIManager uiManager, AnalyticsModel analyticsModel, SessionInfoModel sessionModel)
{
    /// <summary>About 900 characters.</summary>
    const int DaysOnAPage = 80;

    [Category("Logs")]
    public void ShowLogsWindow() => uiManager.ShowPanel<LogsWindow>();

    [Category("Analytics")]
    public void LogSessionDuration() => Log.Info($"Current Session Info:\n{sessionModel.Data}");

    [Category("Analytics")]
    public void LogActiveDaysList()
    {
        var days = analyticsModel.Data.ActiveDays;
        if (days.Count == 0) Log.Info("No Active Days");
        // A day takes 11 characters with its line break, so a full page has 880. For 200 days
        // there are pages of 80, 80 and 40, and only the first has the heading.
        foreach (var (number, page) in days.Select(day => $"{TimeExtensions.GetDateTimeFromTimestamp(day):dd-MM-yyyy}\n").Chunk(DaysOnAPage).Index())
            Log.Info($"{(number == 0 ? "Active Days:\n" : "")}{string.Concat(page)}");
    }
}
