using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Levels;

/// <summary>Tells the player that levels could not be fetched: once, however many of them fail meanwhile.</summary>
public sealed class ConnectionPopupController(UIManager uiManager)
{
    public void ShowErrorConnectionPopup(string bundleId)
    {
        if (uiManager.IsShow<ErrorConnectionPopupPanel>()) return;
        uiManager.ShowPanel<ErrorConnectionPopupPanel>(new BaseConnectionPanelData { WithCloseButton = true, BundleId = bundleId });
    }
}
