using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Shows a panel in place of another, which goes as soon as the new one exists. If that can't be shown, the old one stays.</summary>
public sealed class ChangePanelCommand(
    AbstractUiPanel panel, string panelId, UIPanelData? data, Container container, bool instantAnimation,
    HidePanelCommand.Factory hideCommands, ShowPanelCommand.Factory showCommands) : PanelCommand(panel)
{
    readonly HidePanelCommand m_hideCommand = hideCommands.Create(panel, instantAnimation);
    readonly ShowPanelCommand m_showCommand = showCommands.Create(panelId, data, container, instantAnimation);

    protected override async Task<bool> ExecutePanelCommand(CancellationToken token)
    {
        var show = m_showCommand.Execute(token);
        await Wait.Until(() => m_showCommand.PanelLoaded || show.IsCompleted, token);
        if (!show.IsCompleted || await show) m_hideCommand.Execute(token).Forget();
        if (!await show) return false;
        Panel = m_showCommand.Panel;
        return true;
    }

    public sealed class Factory : Factory<AbstractUiPanel, string, UIPanelData?, Container, bool, ChangePanelCommand>;
}
