using System.Diagnostics.CodeAnalysis;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Ui.Panels;

/// <summary>
/// Shows, updates and hides all panels. What counts is the last request for a panel: one that is hidden while it is still coming never
/// arrives, one that is shown while it still goes comes anew. Two classes that share a template are one panel.
/// </summary>
public sealed class UIManager : Component
{
    [Wired] internal Camera m_uiCamera = null!;
    [Wired] internal Node m_layersRoot = null!;
    [Wired] internal ITemplate<PanelLayer> m_panelLayerTemplate = null!;
    /// <summary>Panels, by their ids, that are there from the start.</summary>
    internal List<string> m_startPanels = [];

    readonly Dictionary<int, PanelLayer> m_layers = [];
    // Those whose show has ended, in that order, until their hide has.
    readonly OrderedDictionary<string, AbstractUiPanel> m_panels = [];
    readonly List<PanelCommand> m_commandsInProgress = [];
    readonly List<AbstractUiPanel> m_ticked = [];
    readonly Hook<AbstractUiPanel> m_panelShow = new(), m_panelChange = new(), m_panelHide = new();

    [Inject] Container Container { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] LoadPanelCommand.Factory LoadCommands { get; set; } = null!;
    [Inject] ShowPanelCommand.Factory ShowCommands { get; set; } = null!;
    [Inject] HidePanelCommand.Factory HideCommands { get; set; } = null!;
    [Inject] UnloadPanelCommand.Factory UnloadCommands { get; set; } = null!;
    [Inject] ChangePanelCommand.Factory ChangeCommands { get; set; } = null!;
    [Inject] UpdatePanelCommand.Factory UpdateCommands { get; set; } = null!;

    /// <summary>A panel has arrived.</summary>
    public event Action<AbstractUiPanel> EventPanelShow { add => m_panelShow.Add(value); remove => m_panelShow.Remove(value); }

    /// <summary>A panel was replaced; it is given to the listeners.</summary>
    public event Action<AbstractUiPanel> EventPanelChange { add => m_panelChange.Add(value); remove => m_panelChange.Remove(value); }

    /// <summary>A panel is gone. It can still be read.</summary>
    public event Action<AbstractUiPanel> EventPanelHide { add => m_panelHide.Add(value); remove => m_panelHide.Remove(value); }

    public Camera UiCamera => m_uiCamera;

    /// <summary>
    /// Shows a panel, or gives new data to one that is shown. One that is still coming keeps the data, and the action, that it was first asked
    /// for with. Returns the command that sees to it; <paramref name="showAction"/> is called once the panel has arrived.
    /// </summary>
    /// <param name="container">What the panel is filled from, if not from the whole game's.</param>
    public PanelCommand ShowPanel<T>(UIPanelData? data = null, Container? container = null, Action? showAction = null, bool showInstant = false)
        where T : AbstractUiPanel => ShowPanel(GetGuidByPanelType<T>(), data, container, showAction, showInstant);

    public PanelCommand ShowPanel(Type type, UIPanelData? data = null, Container? container = null, Action? showAction = null, bool showInstant = false) =>
        ShowPanel(GetGuidByPanelType(type), data, container, showAction, showInstant);

    public PanelCommand ShowPanel(string panelId, UIPanelData? data = null, Container? container = null, Action? showAction = null, bool showInstant = false)
    {
        if (TryGetShown(panelId, out var shown)) return Run(UpdateCommands.Create(shown, data));
        if (FindShowing(panelId) is not { } showing) return StartShow(panelId, data, container, showAction, showInstant, default);
        // What the second of two notices says is to be read as well.
        if (data is NotificationPopupPanelData) showing.Completed += (_, _) => UpdatePanel(panelId, data);
        return showing;
    }

    /// <summary>
    /// Shows a panel and gives it as soon as it exists and has its data. Null when it can't be shown, or is of another class. Cancelling takes
    /// back a show that began with this call.
    /// </summary>
    public async Task<T?> ShowPanelType<T>(UIPanelData? data = null, Container? container = null, bool showInstant = false, CancellationToken token = default)
        where T : AbstractUiPanel
    {
        var panelId = GetGuidByPanelType<T>();
        if (TryGetShown(panelId, out var shown))
        {
            Run(UpdateCommands.Create(shown, data), token);
            return (T)shown;
        }
        var command = FindShowing(panelId) ?? StartShow(panelId, data, container, null, showInstant, token);
        var hasFailed = false;
        command.Completed += (_, isShown) => hasFailed = !isShown;
        await Wait.Until(() => command.PanelLoaded || command.IsCompleted, token);
        return hasFailed ? null : command.Panel as T;
    }

    /// <summary>
    /// Hides a panel. <paramref name="hideAction"/> is called when it is gone; never, if it is not shown or goes already.
    /// </summary>
    public void HidePanel<T>(Action? hideAction = null, bool hideInstant = false) where T : AbstractUiPanel =>
        HidePanel(GetGuidByPanelType<T>(), hideAction, hideInstant);

    public void HidePanel(string panelId, Action? hideAction = null, bool hideInstant = false)
    {
        if (FindShowing(panelId) is { } showing)
        {
            showing.LeavesInstantly = hideInstant;
            showing.Cancel();
        }
        if (m_panels.TryGetValue(panelId, out var panel) && !IsLeaving(panel)) StartHide(panel, hideAction, hideInstant);
    }

    /// <summary>Gives new data to a panel, if it is shown.</summary>
    public void UpdatePanel<T>(UIPanelData? data) where T : AbstractUiPanel => UpdatePanel(GetGuidByPanelType<T>(), data);

    void UpdatePanel(string panelId, UIPanelData? data)
    {
        if (m_panels.TryGetValue(panelId, out var panel)) Run(UpdateCommands.Create(panel, data));
    }

    /// <summary>Shows a panel in place of another that is shown. If the new one can't be shown, the old one stays.</summary>
    public void ChangePanel<THide, TShow>(UIPanelData? data = null, Container? container = null, Action? changeAction = null, bool isInstant = false)
        where THide : AbstractUiPanel where TShow : AbstractUiPanel
    {
        if (!m_panels.TryGetValue(GetGuidByPanelType<THide>(), out var previous)) return;
        var panelId = GetGuidByPanelType<TShow>();
        var command = ChangeCommands.Create(previous, panelId, data, container ?? Container, isInstant);
        command.Completed += (_, isChanged) =>
        {
            if (isChanged)
            {
                Forget(previous);
                Arrive(command.Panel!);
            }
            Log.Try(changeAction);
            if (isChanged) m_panelChange.Run(previous);
        };
        Run(command);
    }

    /// <summary>Whether a panel has arrived and is not going.</summary>
    public bool IsShow<T>() where T : AbstractUiPanel => IsShow(GetGuidByPanelType<T>());

    public bool IsShow(string panelId) => TryGetShown(panelId, out _);

    /// <summary>The panel if it has arrived and is not gone yet.</summary>
    public AbstractUiPanel? TryGetPanel(string panelId) => m_panels.GetValueOrDefault(panelId);

    public T? TryGetPanel<T>(string panelId) where T : class => TryGetPanel(panelId) as T;

    /// <summary>The first panel of a class or interface.</summary>
    public T? TryGetPanel<T>() where T : class => m_panels.Values.OfType<T>().FirstOrDefault();

    /// <summary>Loads what a panel needs, so that it appears sooner when it is shown.</summary>
    public void LoadPanel(string panelId, Action<bool>? onLoaded = null)
    {
        var command = LoadCommands.Create(panelId);
        command.Completed += (_, isLoaded) => onLoaded?.Invoke(isLoaded);
        command.Execute().Forget();
    }

    /// <summary>Destroys a panel without hiding it.</summary>
    public void UnloadPanel(string panelId)
    {
        if (!m_panels.TryGetValue(panelId, out var panel)) return;
        var command = UnloadCommands.Create(panel);
        command.Completed += (_, _) => Forget(panel);
        Run(command);
    }

    /// <summary>Takes charge of a panel that is shown.</summary>
    public void AddPanel(AbstractUiPanel panel)
    {
        if (!m_panels.TryAdd(panel.PanelId, panel) && m_panels[panel.PanelId] != panel)
            throw new InvalidOperationException($"{UIPanelsGuidUtils.GetPanelNameByGuid(panel.PanelId)} is already shown.");
    }

    public PanelLayer GetOrCreateLayer(int order)
    {
        if (m_layers.TryGetValue(order, out var layer)) return layer;
        layer = Container.Instantiate(m_panelLayerTemplate, m_layersRoot);
        layer.SetLayer(order, m_uiCamera);
        return m_layers[order] = layer;
    }

    public void TryDestroyLayer(PanelLayer layer)
    {
        if (layer.HasPanel || !m_layers.Remove(layer.LayerOrder)) return;
        layer.Node.Destroy();
    }

    /// <summary>The id of a panel's template; empty when it has none.</summary>
    public string GetGuidByPanelType(Type type) => UIPanelsGuidUtils.GetGuidByPanelType(type);

    public string GetGuidByPanelType<T>() where T : AbstractUiPanel => UIPanelsGuidUtils.GetGuidByPanelType<T>();

    /// <summary>A new panel on the layer of its order, still without data.</summary>
    internal (AbstractUiPanel Panel, PanelLayer Layer) Instantiate(ITemplate<AbstractUiPanel> template, Container container, bool active = true)
    {
        // Only the finished panel knows its order: until it has its place it sleeps.
        var waiting = new Node("New panel", active: false);
        m_layersRoot.Add(waiting);
        try
        {
            var panel = container.Instantiate(template, waiting);
            if (!active) panel.Node.ActiveSelf = false;
            var layer = GetOrCreateLayer(panel.GetPanelOrder());
            panel.Node.SetParent(layer.Node, keepWorldPlacement: false);
            return (panel, layer);
        }
        finally
        {
            waiting.Destroy();
        }
    }

    protected override void OnAwake()
    {
        (InputState.Current.IsHeldBack, InputState.Current.IsDropped) = (IsPanelOnItsWay, new DoubleClicks().HasLostItsTarget);
        // A finger is never quite still, and on a dense screen that is many pixels: a tap on a list would drag it.
        Node.GetComponent<EventSystem>()?.DragThreshold = (int)GestureMetrics.SlopPx(points: 10, canvas: null);
    }

    protected override void OnStart()
    {
        foreach (var panelId in m_startPanels) ShowPanel(panelId);
    }

    protected override void OnUpdate()
    {
        m_ticked.AddRange(m_panels.Values);
        foreach (var panel in m_ticked)
        {
            try
            {
                if (!panel.IsDestroyed) panel.Tick();
            }
            catch (Exception e)
            {
                Log.Exception(e, panel);
            }
        }
        m_ticked.Clear();
    }

    protected override void OnDestroyed()
    {
        (InputState.Current.IsHeldBack, InputState.Current.IsDropped) = (null, null);
        foreach (var panel in m_panels.Values.Reverse().ToArray()) Log.Try(panel.DeInitialize);
        m_panels.Clear();
    }

    /// <summary>
    /// A panel was asked for and covers nothing yet. Until it does, a few frames later, clicks and keys wait: they are not lost, and don't meet
    /// what the player has just left.
    /// </summary>
    bool IsPanelOnItsWay() => m_commandsInProgress.Exists(static c => c is ShowPanelCommand { PanelLoaded: false, IsCanceled: false, IsCompleted: false });

    ShowPanelCommand StartShow(string panelId, UIPanelData? data, Container? container, Action? showAction, bool isInstant, CancellationToken token)
    {
        var command = ShowCommands.Create(panelId, data, container ?? Container, isInstant);
        command.Completed += (_, isShown) =>
        {
            if (!isShown) return;
            Arrive(command.Panel!);
            Log.Try(showAction);
            m_panelShow.Run(command.Panel!);
        };
        Run(command, token);
        return command;
    }

    void StartHide(AbstractUiPanel panel, Action? hideAction, bool isInstant)
    {
        var command = HideCommands.Create(panel, isInstant);
        command.Completed += (_, isHidden) =>
        {
            Forget(panel);
            if (isHidden)
            {
                Log.Try(hideAction);
                m_panelHide.Run(panel);
            }
            SignalBus.Fire(new StartHidePanelSignal(panel, command));
        };
        Run(command);
    }

    T Run<T>(T command, CancellationToken token = default) where T : PanelCommand
    {
        m_commandsInProgress.Add(command);
        command.Completed += (_, _) => m_commandsInProgress.Remove(command);
        command.Execute(token).Forget();
        return command;
    }

    /// <summary>A panel that is shown, and is to stay so.</summary>
    bool TryGetShown(string panelId, [NotNullWhen(true)] out AbstractUiPanel? panel) =>
        m_panels.TryGetValue(panelId, out panel) && panel.State == PanelState.Show && !IsLeaving(panel);

    ShowPanelCommand? FindShowing(string panelId) =>
        m_commandsInProgress.Find(c => c is ShowPanelCommand { IsCanceled: false } && c.PanelId == panelId) as ShowPanelCommand;

    bool IsLeaving(AbstractUiPanel panel) => m_commandsInProgress.Exists(c => c is HidePanelCommand { IsCanceled: false } && c.Panel == panel);

    /// <summary>Takes charge of a panel that has come. If another of its id is still there, that one goes.</summary>
    void Arrive(AbstractUiPanel panel)
    {
        if (m_panels.Remove(panel.PanelId, out var other) && !IsLeaving(other)) StartHide(other, null, isInstant: true);
        m_panels[panel.PanelId] = panel;
    }

    void Forget(AbstractUiPanel panel)
    {
        if (m_panels.GetValueOrDefault(panel.PanelId) == panel) m_panels.Remove(panel.PanelId);
    }
}
