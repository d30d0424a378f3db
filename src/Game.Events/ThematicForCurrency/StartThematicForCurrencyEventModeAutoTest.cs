using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.ThematicForCurrency;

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
