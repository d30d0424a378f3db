using Zarnock.Engine.Tasks;
using Zarnock.Game.Screens;

namespace Zarnock.Game.DebugTools;

/// <summary>Lets the result of a level play to its end, and leaves it.</summary>
public class BaseNextLevelModeAutoTest : BaseAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        await Wait.Seconds(2, token);
        var panel = await WaitPanelOpen<BaseWinPanel>(token);
        if (!panel.IsAllAnimationsPlayed)
        {
            await WaitPastPopups(() => panel.IsAllAnimationsPlayed, token);
            await Wait.Seconds(1, token);
        }
        panel.EmulationNextClick();
        await Wait.Seconds(3, token);
        return Report(true, "Result popup test.");
    }
}
