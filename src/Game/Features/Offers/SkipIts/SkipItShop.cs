using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Offers;

static class SkipItShop
{
    /// <summary>Sends a player who is short of skip-its to where there are more.</summary>
    public static void ShowSkipItShop(this UIManager uiManager, string placement, bool closeAfterFreeCollect, bool withInfo) => uiManager.ShowPanel<InAppHintShopPanel>(
        new InAppHintShopPanelData { ShopRequestPlacement = placement, CloseShopAfterFreeCollect = closeAfterFreeCollect, RequestSkipItsInfoPopup = withInfo });
}
