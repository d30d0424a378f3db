using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Shared;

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
