/*
 * Starts a monthly event level by emulating a click on play in the calendar. The month's panel
 * must already be open, since nothing here opens it; an unmet condition goes to Stop with its
 * reason.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.DebugTools;

/// <summary>Plays the month that the developer has opened in the calendar.</summary>
public sealed class StartMonthlyEventLevelAutoTest : BaseStartModeAutoTest<MonthlyGamePanel>
{
    static MonthlyCalendarController? Calendar => Scene.FindFirst<MonthlyCalendarController>();

    /// <summary>
    /// Checked in this order. StartLevel relies on the calendar check, as it uses Calendar without
    /// testing for null.
    /// </summary>
    protected override bool CanStart() =>
        !UIManager.IsShow<MonthlyEventPanel>() ? Skip("MonthlyEventPanel isn't opened.")
        : Calendar is not { } calendar ? Skip("Cant find calendar.")
        : !calendar.IsAllLevelsInBundleCompleted() || Skip("All levels in current month completed.");

    protected override Task<bool> StartLevel(CancellationToken token)
    {
        Calendar!.EmulatePlayClick();
        return Task.FromResult(true);
    }

    bool Skip(string reason) => Stop($"{reason} Result: false. Skip test.");
}
