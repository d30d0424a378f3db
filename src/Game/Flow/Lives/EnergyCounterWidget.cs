using System.Globalization;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The player's lives, and how long the next one takes. Its plus leads to more of them.</summary>
public sealed class EnergyCounterWidget : UIAnimatedButtonWidget, IMenuCounterWidget
{
    internal float m_defaultWidth = 285;
    [Wired] internal Glyphora m_energyCountText = null!, m_energyTimeText = null!;
    internal string m_fullTextKey = "Full";
    [Wired] internal Node m_plusButtonRoot = null!, m_timerRoot = null!;
    [Wired] internal EnergyViewStatesController m_viewStates = null!;
    /// <summary>Where hearts land.</summary>
    [Wired] internal Node m_flyTarget = null!;
    internal FlyItemLogic m_flyItemLogic = new();
    internal float m_finishAnimationDelay = 1;
    [Wired] internal TweenBounceComponent m_updateCounterBounce = null!;

    readonly CompositeDisposable m_subscriptions = [];
    readonly SerialDisposable m_hearts = new();
    readonly ReactiveProperty<bool> m_isCounterActive = new(true);
    TransformPool? m_coinPool;
    /// <summary>Whose hearts are to come, and whose are on their way.</summary>
    HeartsAwaiter? m_lastAwaiter, m_flyingAwaiter;
    Canvas? m_layoutCanvas;
    int m_lastHeartsCount;
    const long NoTime = -2;

    /// <summary>The time that is shown, so that its text is only made anew when it changes.</summary>
    long m_shownSeconds = -1;
    bool m_hasPlus = true;

    [Inject] EnergyController EnergyController { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;
    [Inject] EnergyCounterWidgetController CounterWidgetController { get; set; } = null!;

    public Node FlyTarget => m_flyTarget;
    public ReadOnlyReactiveProperty<bool> IsCounterActiveReactiveProperty => m_isCounterActive;

    public float GetDefaultWidth() => m_defaultWidth;

    public Node GetScaleRoot() => Node;

    public void ForceUpdate() { }

    public override void ShowWidget()
    {
        TakeHearts(true);
        UpdateEnergyCountText();
        UpdateEnergyTimerText();
        UpdateInfinityBooster();
        base.ShowWidget();
    }

    public override void HideWidget()
    {
        TakeHearts(false);
        EndFlight();
        Tweens.Kill(this);
        // Whoever raised it waits for a movement that has just been ended.
        SetLayoutState(isSelected: false, layer: 0);
        base.HideWidget();
    }

    /// <summary>Lifts the counter above popups, or puts it back.</summary>
    public void SetLayoutState(bool isSelected, int layer)
    {
        if (isSelected && m_layoutCanvas is null) Node.Add(m_layoutCanvas = new Canvas { OverridesSorting = true });
        m_layoutCanvas?.SortingOrder = layer;
        m_layoutCanvas?.Enabled = isSelected;
    }

    /// <summary>Holds until it is called again, whatever becomes of the lives meanwhile.</summary>
    public void SetPlusButtonActive(bool isActive)
    {
        m_hasPlus = isActive;
        UpdatePlusButton();
    }

    public void UpdateTimerState(bool showTimer) => m_timerRoot.ActiveSelf = showTimer;

    /// <summary>Leaves out lives that the player has, but is still to see arrive.</summary>
    public void ShowCountWithout(int count) => ShowCount(m_lastHeartsCount = EnergyController.CurrentEnergyCount - count);

    /// <summary>Lets such lives fly in. Ends when they have landed, or the counter has gone.</summary>
    public Task ReceiveHearts(int count, Node start)
    {
        var landed = new TaskCompletionSource();
        ShowCountWithout(count);
        LetHeartsFly(new(count, start, landed.SetResult, EndCallback: null), count);
        return landed.Task;
    }

    /// <summary>Lives have just become endless.</summary>
    public void SetInfinityBoosterActive()
    {
        m_viewStates.SetState<EnergyViewTimedState>();
        m_updateCounterBounce.PlayIn();
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        m_coinPool = new(Node, () => Kit.Icon("heart-full", UiRect.Box(64, 64), Kit.Coral));
        SignalBus.Listen<GlobalBoosterStatusChangedSignal>(m_subscriptions, OnGlobalBoosterActivated);
        TakeHearts(true);
        EnergyController.OnEnergyCountChanged += OnEnergyCountChanged;
        EnergyController.OnEnergyTimerTick += UpdateEnergyTimerText;
        CounterWidgetController.RegisterCounter(this);
        Terms.Changed.Add(OnLanguageChanged);
    }

    protected override void OnDestroyed()
    {
        m_subscriptions.Clear();
        TakeHearts(false);
        EnergyController.OnEnergyCountChanged -= OnEnergyCountChanged;
        EnergyController.OnEnergyTimerTick -= UpdateEnergyTimerText;
        CounterWidgetController.UnregisterCounter(this);
        Terms.Changed.Remove(OnLanguageChanged);
        EndFlight();
        Tweens.Kill(this);
        m_isCounterActive.Dispose();
        base.OnDestroyed();
    }

    protected override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        OpenBuyEnergyPanel();
    }

    void OpenBuyEnergyPanel()
    {
        if (UIManager.TryGetPanel<OutOfMistakesPopupPanel>() is { State: PanelState.Show }) AnalyticsProvider.SendFailScreenUiEvent("lives");
        SignalBus.TryFire<EnergyTryBuySignal>();
        UIManager.ShowPanel<EnergyBuyPanel>(new EnergyBuyPanelData());
    }

    void TakeHearts(bool takes) => m_hearts.Disposable = takes ? SignalBus.Listen<HeartsAwaiter>(OnHeartsAwait) : null;

    void OnHeartsAwait(HeartsAwaiter awaiter)
    {
        m_lastAwaiter?.EnergyClaimedCallback?.Invoke();
        m_lastAwaiter = awaiter;
        m_lastHeartsCount = EnergyController.CurrentEnergyCount;
    }

    void OnEnergyCountChanged()
    {
        var added = EnergyController.CurrentEnergyCount - m_lastHeartsCount;
        if (m_lastAwaiter is { } awaiter)
        {
            m_lastAwaiter = null;
            if (added > 0)
            {
                LetHeartsFly(awaiter, added);
                return;
            }
            awaiter.EnergyClaimedCallback?.Invoke();
        }
        m_lastHeartsCount = EnergyController.CurrentEnergyCount;
        UpdateEnergyTimerText();
        UpdateEnergyCountText();
        UpdatePlusButton();
    }

    void LetHeartsFly(HeartsAwaiter awaiter, int count)
    {
        EndFlight();
        m_flyingAwaiter = awaiter;
        m_flyItemLogic.StartFlyItem(new(count, m_flyTarget.Position, awaiter.Tag.Position, m_coinPool!), landed =>
        {
            m_lastHeartsCount += (int)Math.Round(landed);
            ShowCount(m_lastHeartsCount);
            UpdateEnergyTimerText();
        }, () => OnFlyItemAnimationCompleted(awaiter));
    }

    /// <summary>Whoever waits for hearts that nobody will see land has them now.</summary>
    void EndFlight()
    {
        m_flyItemLogic.Stop();
        var awaiter = m_flyingAwaiter;
        m_flyingAwaiter = null;
        awaiter?.EnergyClaimedCallback?.Invoke();
    }

    void OnFlyItemAnimationCompleted(HeartsAwaiter awaiter)
    {
        m_flyingAwaiter = null;
        m_lastHeartsCount = EnergyController.CurrentEnergyCount;
        UpdateEnergyCountText();
        awaiter.EnergyClaimedCallback?.Invoke();
        UpdatePlusButton();
        new Sequence(this).Append(m_updateCounterBounce.PlayIn()).AppendPause(m_finishAnimationDelay).Append(() => awaiter.EndCallback?.Invoke());
    }

    /// <summary>There is no plus while it would be of no use.</summary>
    void UpdatePlusButton() => m_plusButtonRoot.ActiveSelf = Interactable = m_hasPlus && !EnergyController.IsEnergyFull && !EnergyController.IsInfinityLife;

    void UpdateEnergyCountText() => ShowCount(EnergyController.CurrentEnergyCount);

    void ShowCount(int count) => m_energyCountText.SetText(count.ToString(CultureInfo.CurrentCulture));

    void UpdateEnergyTimerText()
    {
        // Endless lives are neither full nor on their way.
        var seconds = EnergyController.IsInfinityLife ? NoTime : EnergyController.IsEnergyFull ? long.MaxValue : Math.Max((long)EnergyController.TimeForEnergy.TotalSeconds, 0);
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        m_energyTimeText.Node.Parent!.GetComponent<Shape>()?.Enabled = seconds != NoTime;
        m_energyTimeText.SetText(seconds == NoTime ? "" : EnergyController.IsEnergyFull
            ? Terms.Translate(m_fullTextKey).ToUpperInvariant()
            : $"{Terms.WithUnit(seconds / 60, "minutes")} {Terms.WithUnit(seconds % 60, "seconds")}");
    }

    void OnLanguageChanged()
    {
        m_shownSeconds = -1;
        UpdateEnergyTimerText();
    }

    void UpdateInfinityBooster()
    {
        if (EnergyController.IsInfinityLife) m_viewStates.SetState<EnergyViewTimedState>();
        else m_viewStates.SetState<EnergyViewCountableState>();
        UpdateEnergyTimerText();
        UpdatePlusButton();
    }

    void OnGlobalBoosterActivated(GlobalBoosterStatusChangedSignal signal)
    {
        if (signal.Type == EGameBoosterType.InfinityLife) UpdateInfinityBooster();
    }
}
