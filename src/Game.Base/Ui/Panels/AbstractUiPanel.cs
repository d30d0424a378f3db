using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Panels;

/// <summary>
/// A screen, popup or overlay. <see cref="Panels.UIManager"/> makes it from its template, calls the methods below in the order in which they
/// stand here, and destroys it once it is hidden.
/// </summary>
public abstract class AbstractUiPanel : UiComponent
{
    /// <summary>Panels of a higher order lie above the others.</summary>
    internal int m_layerOrder = 1;

    /// <summary>What Enter presses while nothing else is chosen.</summary>
    internal Button? m_defaultButton;

    public string PanelId { get; internal set; } = "";

    /// <summary>Whoever shows or hides the panel waits for this to become <c>Show</c> or <c>Hide</c>.</summary>
    public PanelState State { get; protected set; }

    /// <summary>The canvas that the panel shares with the others of its order.</summary>
    public Canvas? Canvas { get; internal set; }
    public CanvasScaler? CanvasScaler { get; internal set; }

    public Camera UiCamera => UIManager.UiCamera;

    protected SubscriptionStage CurrentSubscriptionStage { get; set; }
    protected UIPanelData? BaseData { get; private set; }
    protected SubscribersContainer SubscribersContainer { get; } = new();

    [Inject] protected SignalBus SignalBus { get; private set; } = null!;
    [Inject] protected UIManager UIManager { get; private set; } = null!;

    public virtual void Initialize(UIPanelData? data)
    {
        BaseData = data;
        CurrentSubscriptionStage = SubscriptionStage.Inactive;
    }

    public abstract void ShowPanel(bool showInstant);

    /// <summary>Each frame while the panel is shown.</summary>
    public virtual void Tick() { }

    /// <summary>The panel is shown already and gets new data.</summary>
    public virtual void UpdatePanel(UIPanelData? data) => BaseData = data;

    public abstract void HidePanel(bool hideInstant);

    public virtual void DeInitialize()
    {
        BaseData = null;
        SubscribersContainer.FreeSubscribers(SubscriptionStage.Inactive);
        CurrentSubscriptionStage = SubscriptionStage.None;
    }

    public virtual int GetPanelOrder() => m_layerOrder;

    /// <summary>Has the manager hide this panel.</summary>
    public void InvokeHidePanel(Action? hideAction = null, bool hideInstant = false) => UIManager.HidePanel(PanelId, hideAction, hideInstant);

    /// <summary>Listens until the stage that the panel is in ends, or until a key of its own is freed.</summary>
    protected void Subscribe<T>(Observable<T> source, Action<T> callback, object? key = null) =>
        SubscribersContainer.Subscribe(source, callback, key ?? CurrentSubscriptionStage);

    protected void FreeSubscribers(object? key = null) => SubscribersContainer.FreeSubscribers(key ?? CurrentSubscriptionStage);

    private protected void BeginShow()
    {
        CurrentSubscriptionStage = SubscriptionStage.Show;
        State = PanelState.Showing;
    }

    private protected void EndShowStage()
    {
        SubscribersContainer.FreeSubscribers(SubscriptionStage.Show);
        CurrentSubscriptionStage = SubscriptionStage.Inactive;
        SignalBus.Fire(new HidePanelSignal(this));
    }
}
