using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Plays what the reels of the open event stop on. Without ink it waits for more.</summary>
public sealed class StartQuoteChoiceModeAutoTest : BaseStartModeAutoTest<QuoteChoiceEventGamePanel>
{
    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        var panel = await WaitPanelOpen<QuoteChoiceEventPanel>(token);
        await Wait.Until(() => panel.IsLevelGenerated && !panel.IsGenerationInProgress, token);
        panel.EmulationStartLevelClick();
        return true;
    }
}
