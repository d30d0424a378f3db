using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.DebugTools;

/// <summary>Plays the month that the developer has opened in the calendar.</summary>
public sealed class StartMonthlyEventLevelAutoTest : BaseStartModeAutoTest<MonthlyGamePanel>
{
    protected override Task<bool> StartLevel(CancellationToken token)
    {
        if (!UIManager.IsShow<MonthlyEventPanel>()) return Skip("MonthlyEventPanel isn't opened.");
        if (Scene.FindFirst<MonthlyCalendarController>() is not { } calendar) return Skip("Cant find calendar.");
        if (calendar.IsAllLevelsInBundleCompleted()) return Skip("All levels in current month completed.");
        calendar.EmulatePlayClick();
        return Task.FromResult(true);
    }

    Task<bool> Skip(string reason)
    {
        SendLog($"{reason} Result: false. Skip test.");
        return Task.FromResult(false);
    }
}
