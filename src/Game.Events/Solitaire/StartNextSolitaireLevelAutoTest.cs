using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>A run through the book ends with the book.</summary>
public sealed class StartNextSolitaireLevelAutoTest(SolitaireEventController eventController) : BaseNextLevelModeAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token) =>
        await base.RunTest(token) && (eventController.GetCurrentLevelsLeftCount() > 0 || Stop("All solitaire event levels completed. Stop bot."));
}
