using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyModeTestBehaviour : BaseLevelModeTestBehaviour
{
    protected override BaseAutoTest CreateStartModeTest() => CreateTest<StartThematicForCurrencyEventModeAutoTest>();

    protected override BaseAutoTest CreateNextLevelTest() => CreateTest<StartNextThematicForCurrencyLevelAutoTest>();
}

/// <summary>Plays the book that the developer has opened, and gives itself the price of each level.</summary>
public sealed class StartThematicForCurrencyEventModeAutoTest(
    IThematicCurrencyCounter wallet, ThematicForCurrencySettingsProvider settings, ThematicForCurrencyOfferUxFlowController offerFlow)
    : BaseStartModeAutoTest<ThematicForCurrencyEventGamePanel>
{
    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        var book = await WaitPanelOpen<ThematicForCurrencyEventPanel>(token);
        await Wait.Seconds(0.1, token);
        offerFlow.CancelShowingOfferPopup();
        wallet.AddCurrency(settings.GetCurrentLevelCost());
        book.EmulationStartLevelClick();
        return true;
    }
}

public sealed class StartNextThematicForCurrencyLevelAutoTest(ThematicForCurrencyEventController books) : BaseNextBookLevelAutoTest(books);
