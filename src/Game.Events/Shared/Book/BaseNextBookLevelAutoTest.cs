using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Shared;

/// <summary>A run through a book ends with the book.</summary>
public abstract class BaseNextBookLevelAutoTest(BaseBookEventController eventController) : BaseNextLevelModeAutoTest
{
    // A level counts only once its result is shown.
    public override async Task<bool> RunTest(CancellationToken token) =>
        await base.RunTest(token) && (eventController.GetCurrentLevelsLeftCount() > 0 || Stop("All thematics event levels completed. Stop bot."));
}
