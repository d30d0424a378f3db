using System.ComponentModel;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Ui.Panels;

/// <summary>What testers can do with the panels.</summary>
public sealed class UIDebugPanel(UIManager uiManager)
{
    /// <summary>Takes all panels off the screen, or brings them back.</summary>
    [Category("UI")]
    public void HideUiPanels() => uiManager.UiCamera.Enabled = !uiManager.UiCamera.Enabled;

    [Category("UI")]
    public void ShowConfirmPopup() =>
        uiManager.ShowPanel<ConfirmPopupPanel>(new ConfirmPopupPanelData { Message = "Confirm", Button = new(UiMessageBoardButtonType.Ok) });
}
