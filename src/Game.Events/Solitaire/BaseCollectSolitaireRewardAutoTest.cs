using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Opens a gift, if it is there.</summary>
public abstract class BaseCollectSolitaireRewardAutoTest<TPanel> : BaseAutoTest where TPanel : BaseSolitaireGiftPanel
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        // It comes only once the level is seen.
        await Wait.Seconds(2, token);
        if (UIManager.TryGetPanel<TPanel>() is not { } panel) return true;
        InputWithSimulateModule.ClickAt(UiScreen.ToScreen(panel.Rect.Middle()));
        await WaitWithTimeout(() => !UIManager.IsShow<TPanel>(), 10, token);
        return true;
    }
}
