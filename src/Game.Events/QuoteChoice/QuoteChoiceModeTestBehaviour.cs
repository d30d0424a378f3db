using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartQuoteChoiceModeAutoTest>();
    protected override BaseAutoTest CreateNextLevelTest() => CreateTest<StartNextLevelQuoteChoiceModeAutoTest>();
}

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

/// <summary>A run ends with the last tier.</summary>
public sealed class StartNextLevelQuoteChoiceModeAutoTest(QuoteChoiceDataProvider provider) : BaseNextLevelModeAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        // The level has been counted by now, and the event's panel is about to clear the count.
        await WaitPanelOpen<QuoteChoiceEventWinPanel>(token);
        await Wait.NextFrame(token);
        var isLast = provider.IsEventCompleted;
        if (!await base.RunTest(token)) return false;

        if (isLast) SendLog("All event levels completed. Stop bot.");
        return !isLast;
    }
}
