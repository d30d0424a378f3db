using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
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

public sealed class StartNextThematicsLevelAutoTest(ThematicsEventController books) : BaseNextBookLevelAutoTest(books);

/// <summary>A run through a book ends with the book.</summary>
public abstract class BaseNextBookLevelAutoTest(BaseBookEventController eventController) : BaseNextLevelModeAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        // A level counts only once its result is shown.
        if (!await base.RunTest(token)) return false;
        if (eventController.GetCurrentLevelsLeftCount() > 0) return true;
        SendLog("All thematics event levels completed. Stop bot.");
        return false;
    }
}
