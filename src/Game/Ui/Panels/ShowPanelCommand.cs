using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Makes a panel and waits until it is shown.</summary>
public sealed class ShowPanelCommand(string panelId, UIPanelData? data, Container container, bool instantAnimation, UIManager uiManager)
    : PanelCommand(panelId)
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
        panel.PanelId = PanelId;
        PanelLoadedEvent?.Invoke();
        PanelLoaded = true;

        // Its first pose, before anything of it is drawn.
        panel.Node.FindBelow<Animator>()?.Advance(0);
        layer.AddPanel(panel);
        (panel.Canvas, panel.CanvasScaler) = (layer.Canvas, layer.CanvasScaler);
        panel.Initialize(data);
        panel.ShowPanel(instantAnimation);
        await Wait.Until(() => panel.State == PanelState.Show || panel.IsDestroyed, token);
        return !panel.IsDestroyed;
    }

    public sealed class Factory : Factory<string, UIPanelData?, Container, bool, ShowPanelCommand>;
}
