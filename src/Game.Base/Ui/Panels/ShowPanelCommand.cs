using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Makes a panel and waits until it is shown.</summary>
public sealed class ShowPanelCommand(string panelId, UIPanelData? data, Container container, bool instantAnimation, UIManager uiManager,
    HidePanelCommand.Factory hideCommands) : PanelCommand(panelId)
{
    /// <summary>The panel exists. Right after this it gets its data and begins to show.</summary>
    public event Action? PanelLoadedEvent;

    public bool PanelLoaded { get; private set; }

    /// <summary>How the panel goes if the show is taken back.</summary>
    internal bool LeavesInstantly { get; set; }

    public override void Cancel()
    {
        if (EngineObject.Exists(Panel)) Tweens.Kill(Panel.Node);
        base.Cancel();
    }

    protected override async Task<bool> ExecutePanelCommand(CancellationToken token)
    {
        var template = await AssetCatalog.Load<ITemplate<AbstractUiPanel>>(PanelId).Task.WaitAsync(token);
        var (panel, layer) = uiManager.Instantiate(template, container);
        Panel = panel;
        try
        {
            Begin(panel, layer);
            await Wait.Until(() => panel.State == PanelState.Show || panel.IsDestroyed, token);
            return !panel.IsDestroyed;
        }
        catch
        {
            // Nobody else knows what a show that failed or was taken back has left.
            hideCommands.Create(panel, LeavesInstantly).Execute().Forget();
            throw;
        }
    }

    protected override string DescribeFailure(Exception error) =>
        $"Exception: ShowPanelCommand.Start(), PanelId: {PanelId}, Exception: {error.Message}";

    void Begin(AbstractUiPanel panel, PanelLayer layer)
    {
        layer.AddPanel(panel);
        (panel.PanelId, panel.Canvas, panel.CanvasScaler) = (PanelId, layer.Canvas, layer.CanvasScaler);
        PanelLoadedEvent?.Invoke();
        PanelLoaded = true;
        // Its first pose, before anything of it is drawn.
        panel.Node.FindBelow<Animator>()?.Advance(0);
        panel.Initialize(data);
        panel.ShowPanel(instantAnimation);
    }

    public sealed class Factory : Factory<string, UIPanelData?, Container, bool, ShowPanelCommand>;
}
