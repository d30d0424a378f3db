using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Panels;

/// <summary>
/// Shows and hides panels that are kept. They don't pass through <see cref="UIManager"/>: the first show is at once, and so is every other.
/// The last request counts.
/// </summary>
public sealed class PoolablePanelsPresenter(UIManager uiManager, Container container)
{
    readonly Dictionary<string, Pooled> m_pooled = [];
    readonly Hook<UIPanelPoolable> m_panelShown = new(), m_panelHidden = new();

    public event Action<UIPanelPoolable> PanelShown { add => m_panelShown.Add(value); remove => m_panelShown.Remove(value); }
    public event Action<UIPanelPoolable> PanelHidden { add => m_panelHidden.Add(value); remove => m_panelHidden.Remove(value); }

    /// <summary>Shows the panel, unless it is shown already: then it keeps the data that it has.</summary>
    public void ShowPanel<T>(UIPanelData? data = null, bool instant = false) where T : UIPanelPoolable
    {
        var pooled = Get(typeof(T));
        pooled.Request = (data, instant);
        ShowWhenThere(pooled).Forget();
    }

    public void HidePanel<T>(bool instant = false) where T : UIPanelPoolable => Hide(Get(typeof(T)), instant);

    public void HidePanel(UIPanelPoolable panel, bool instant = false) => Hide(Get(panel.GetType()), instant);

    public bool IsPanelShown<T>() where T : UIPanelPoolable => TryGetPanel<T>() is { State: PanelState.Show or PanelState.Showing };

    /// <summary>The panel, shown or not, once it exists.</summary>
    public T? TryGetPanel<T>() where T : UIPanelPoolable => Get(typeof(T)).Panel as T;

    /// <summary>Makes the panel, so that it need not be made when it is shown. One that can't be made is logged.</summary>
    public Task PrewarmPanelAsync<T>() where T : UIPanelPoolable => PrewarmPanelAsync(typeof(T));

    internal Task PrewarmPanelAsync(Type panel) => Spawn(Get(panel));

    Pooled Get(Type panel)
    {
        var panelId = UIPanelsGuidUtils.GetGuidByPanelType(panel);
        if (!m_pooled.TryGetValue(panelId, out var pooled)) m_pooled[panelId] = pooled = new(panelId);
        return pooled;
    }

    async Task ShowWhenThere(Pooled pooled)
    {
        await Spawn(pooled);
        if (pooled.Request is not var (data, instant) || GameHost.Current.IsQuitting) return;
        pooled.Request = null;
        if (pooled.Panel is { State: PanelState.Hide or PanelState.Hiding } panel) await Run(pooled, token => Show(panel, data, instant, token));
    }

    void Hide(Pooled pooled, bool instant)
    {
        pooled.Request = null;
        if (pooled.Panel is { State: PanelState.Show or PanelState.Showing } panel) Run(pooled, token => Hide(panel, instant, token)).Forget();
    }

    async Task Show(UIPanelPoolable panel, UIPanelData? data, bool instant, CancellationToken token)
    {
        if (panel.IsInitialized) panel.DeInitialize();
        panel.Node.MoveLast();
        panel.SetActive(true);
        panel.Initialize(data);
        panel.ShowPanel(instant);
        await Wait.Until(() => panel.State == PanelState.Show, token);
        m_panelShown.Run(panel);
    }

    async Task Hide(UIPanelPoolable panel, bool instant, CancellationToken token)
    {
        panel.HidePanel(instant);
        await Wait.Until(() => panel.State == PanelState.Hide, token);
        panel.DeInitialize();
        panel.SetActive(false);
        m_panelHidden.Run(panel);
    }

    /// <summary>Begins a movement of a panel in place of the one that is under way.</summary>
    static async Task Run(Pooled pooled, Func<CancellationToken, Task> transition)
    {
        pooled.Transition?.Cancel();
        var cancellation = pooled.Transition = new CancellationTokenSource();
        try
        {
            await transition(cancellation.Token);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // Half a panel would be in the way for good; the next show makes it whole.
            Log.Exception(e, pooled.Panel);
            pooled.Panel!.SetActive(false);
        }
        finally
        {
            if (pooled.Transition == cancellation) pooled.Transition = null;
        }
    }

    /// <summary>Several who ask for a panel that is being made wait for the same one.</summary>
    Task Spawn(Pooled pooled)
    {
        if (EngineObject.Exists(pooled.Panel)) return Task.CompletedTask;
        if (pooled.Spawning is { IsCompleted: false } spawning) return spawning;
        return pooled.Spawning = Make();

        async Task Make()
        {
            try
            {
                var template = await AssetCatalog.Load<ITemplate<UIPanelPoolable>>(pooled.PanelId);
                if (GameHost.Current.IsQuitting) return;
                var (made, layer) = uiManager.Instantiate(template, container, active: false);
                layer.AddPanel(made);
                (made.PanelId, made.Canvas, made.CanvasScaler) = (pooled.PanelId, layer.Canvas, layer.CanvasScaler);
                made.Node.FindBelow<Animator>(inactive: true)?.Advance(0);
                pooled.Panel = (UIPanelPoolable)made;
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }

    sealed class Pooled(string panelId)
    {
        public string PanelId => panelId;
        public UIPanelPoolable? Panel { get; set; }
        public Task? Spawning { get; set; }
        /// <summary>The last show that was asked for while the panel was being made.</summary>
        public (UIPanelData? Data, bool Instant)? Request { get; set; }
        public CancellationTokenSource? Transition { get; set; }
    }
}
