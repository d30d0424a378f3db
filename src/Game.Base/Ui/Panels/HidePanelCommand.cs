using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Hides a panel and destroys it. A panel that fails to hide goes at once.</summary>
public sealed class HidePanelCommand(AbstractUiPanel panel, bool instantAnimation, UIManager uiManager, UnloadPanelCommand.Factory unloadCommands)
    : PanelCommand(panel)
{
    /// <summary>Keeps the panel, if it is still there, with the manager.</summary>
    public override void Cancel()
    {
        if (EngineObject.Exists(Panel)) uiManager.AddPanel(Panel);
        base.Cancel();
    }

    protected override async Task<bool> ExecutePanelCommand(CancellationToken token)
    {
        var panel = Panel!;
        if (!panel.IsDestroyed)
        {
            try
            {
                panel.HidePanel(instantAnimation);
                await Wait.Until(() => panel.State == PanelState.Hide || panel.IsDestroyed, token);
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                Log.Exception(e, panel);
            }
        }
        return await unloadCommands.Create(panel).Execute(token);
    }

    public sealed class Factory : Factory<AbstractUiPanel, bool, HidePanelCommand>;
}
