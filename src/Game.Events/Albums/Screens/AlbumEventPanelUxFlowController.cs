using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Albums;

/// <summary>Opens the album in place of the menu.</summary>
public sealed class AlbumEventPanelUxFlowController(UIManager uiManager, PoolablePanelsPresenter menus)
{
    public void ShowEventPanel()
    {
        menus.HidePanel<EndlessMenuPanel>();
        uiManager.HidePanel<MenuCountersPanel>();
        uiManager.ShowPanel<AlbumEventPanel>().Completed += (command, isShown) =>
        {
            if (!isShown && command is ShowPanelCommand { IsCanceled: false }) ShowMenuPanel();
        };
    }

    public void ShowMenuPanel() => menus.ShowPanel<EndlessMenuPanel>();
}
