/*
 * Passes the data, which may be null, to the panel's UpdatePanel and reports whether the panel
 * still existed to take it.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Gives new data to a panel that is shown.</summary>
public sealed class UpdatePanelCommand(AbstractUiPanel panel, UIPanelData? data) : PanelCommand(panel)
{
    protected override Task<bool> ExecutePanelCommand(CancellationToken token)
    {
        var panel = Panel!;
        // False, since the data has reached nobody.
        if (panel.IsDestroyed) return Task.FromResult(false);
        panel.UpdatePanel(data);
        return Task.FromResult(true);
    }

    public sealed class Factory : Factory<AbstractUiPanel, UIPanelData?, UpdatePanelCommand>;
}
