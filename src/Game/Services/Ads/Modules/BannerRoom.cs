using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Lifts a screen that has something at its foot above the banner, for as long as one is there.</summary>
public sealed class BannerRoom : UiComponent
{
    [Inject] IAds Ads { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    protected override void OnEnabled()
    {
        UIManager.EventPanelShow += MakeRoom;
        UIManager.EventPanelHide += MakeRoom;
        MakeRoom(null);
    }

    protected override void OnDisabled()
    {
        UIManager.EventPanelShow -= MakeRoom;
        UIManager.EventPanelHide -= MakeRoom;
    }

    /// <summary>A banner is a panel as well, and may be at the top, where there is room.</summary>
    void MakeRoom(AbstractUiPanel? panel)
    {
        var (banner, screen) = (Ads.BannerLayout, UiScreen.Viewport);
        var height = banner.Height > 0 && banner.YMax < screen.Center.Y ? (banner.YMax - screen.YMin) / UiScreen.Scale : 0;
        Rect.OffsetMin = Rect.OffsetMin with { Y = height };
    }
}
