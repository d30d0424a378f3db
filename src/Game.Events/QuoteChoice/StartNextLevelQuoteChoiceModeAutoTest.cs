using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>A run ends with the last tier.</summary>
public sealed class StartNextLevelQuoteChoiceModeAutoTest(QuoteChoiceDataProvider provider) : BaseNextLevelModeAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        // The level has been counted by now, and the event's panel is about to clear the count.
        await WaitPanelOpen<QuoteChoiceEventWinPanel>(token);
        await Wait.NextFrame(token);
        var isLast = provider.IsEventCompleted;
        return await base.RunTest(token) && (!isLast || Stop("All event levels completed. Stop bot."));
    }
}
