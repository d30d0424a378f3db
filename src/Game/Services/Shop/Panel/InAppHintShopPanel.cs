using Zarnock.Engine;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public sealed class InAppHintShopPanelData : UIPanelData
{
    public bool CloseShopAfterFreeCollect { get; init; }
    public bool RequestSkipItsInfoPopup { get; init; }
    public string ShopRequestPlacement { get; init; } = "";
}

[Unfinished("the shop")]
public sealed class InAppHintShopPanel : UiPanelAnimated<InAppHintShopPanelData>;
