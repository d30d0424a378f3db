using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

static class PopupPresentation
{
    /// <summary>Shows a panel and gives it once it has arrived; null if it can't be shown.</summary>
    /// <param name="onLoaded">Called before the panel gets its data.</param>
    public static async Task<AbstractUiPanel?> ShowPopup(this UIManager uiManager, string panelId, UIPanelData? data, Action<AbstractUiPanel>? onLoaded = null)
    {
        var command = uiManager.ShowPanel(panelId, data);
        if (onLoaded is not null && command is ShowPanelCommand show)
        {
            if (show.PanelLoaded) onLoaded(show.Panel!);
            else show.PanelLoadedEvent += () => onLoaded(show.Panel!);
        }
        await Wait.Until(() => command.IsCompleted);
        return uiManager.TryGetPanel(panelId);
    }

    /// <summary>The same for what the player does not expect.</summary>
    public static Task<AbstractUiPanel?> ShowUnasked(this UIManager uiManager, string panelId, UIPanelData? data, PopupStackProvider? popups = null) =>
        uiManager.ShowPopup(panelId, data, loaded => ArrivalGuard.PutOver(loaded.Node, popups));
}
