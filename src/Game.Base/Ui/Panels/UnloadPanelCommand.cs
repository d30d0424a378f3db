/*
 * Takes a panel down in order: its own cleanup, its node, then its place in the layer, which the
 * manager may destroy in turn.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Destroys a panel, and its layer if that is empty then.</summary>
public sealed class UnloadPanelCommand(AbstractUiPanel panel, UIManager uiManager) : PanelCommand(panel)
{
    protected override Task<bool> ExecutePanelCommand(CancellationToken token)
    {
        var panel = Panel!;
        // A second unload of the same panel ends here as a success, without touching the layer
        // again.
        if (panel.IsDestroyed) return Task.FromResult(true);
        Log.Try(panel.DeInitialize);
        panel.Node.Destroy();
        if (panel.Canvas?.GetComponent<PanelLayer>() is { } layer)
        {
            layer.RemovePanel(panel);
            uiManager.TryDestroyLayer(layer);
        }
        return Task.FromResult(true);
    }

    public sealed class Factory : Factory<AbstractUiPanel, UnloadPanelCommand>;
}
