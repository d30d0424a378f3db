/*
 * Waits for the result panel and its animations, then presses on to what follows; LeaveResult
 * takes the panel type, the test and the click, so that other result screens can use it too.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.DebugTools;

/// <summary>Lets the result of a level play to its end, and leaves it.</summary>
public class BaseNextLevelModeAutoTest : BaseAutoTest
{
    public override Task<bool> RunTest(CancellationToken token) =>
        LeaveResult<BaseWinPanel>(static panel => panel.IsAllAnimationsPlayed, static panel => panel.EmulationNextClick(), token);

    protected async Task<bool> LeaveResult<T>(Predicate<T> isAllPlayed, Action<T> goOn, CancellationToken token) where T : AbstractUiPanel
    {
        await Wait.Seconds(2, token);
        var panel = await WaitPanelOpen<T>(token);
        if (!isAllPlayed(panel))
        {
            // Popups in front are closed meanwhile; a minute without change throws and so ends the
            // run.
            await WaitPastPopups(() => isAllPlayed(panel), token);
            await Wait.Seconds(1, token);
        }
        goOn(panel);
        await Wait.Seconds(3, token);
        return Report(true, "Result popup test.");
    }
}
