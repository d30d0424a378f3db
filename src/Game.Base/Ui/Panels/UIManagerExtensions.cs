using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Panels;

public static class UIManagerExtensions
{
    /// <summary>Ends when the panel has gone, however that came about.</summary>
    public static async Task ShowUntilGone<T>(this UIManager uiManager, UIPanelData? data = null) where T : AbstractUiPanel
    {
        if (await uiManager.ShowPanelType<T>(data) is { } panel) await Wait.Until(() => panel.IsDestroyed);
    }
}
