/*
 * Clicks away the tournament's progress panel after a won level, if the controller has progress to
 * show.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Streak;

/// <summary>Closes what a streak tournament shows after a won level.</summary>
public sealed class StreakTournamentSkipProgressEventPanelAutoTest(StreakTournamentController controller) : AfterLevelAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        // Nothing to show, or no panel within 5 seconds, returns true without a report.
        if (!controller.HasProgressToShow || !await WaitWithTimeout(() => FindPanel() is not null, seconds: 5, token)) return true;
        // Looked up again, because the wait only tells that the panel was there and does not
        // return it.
        FindPanel()!.EmulateClick();
        await Wait.Seconds(2, token);
        return Report(true, "Closing StreakTournamentEventProgressPanel.");
    }

    StreakTournamentEventProgressPanel? FindPanel() => UIManager.TryGetPanel<StreakTournamentEventProgressPanel>();
}
