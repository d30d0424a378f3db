using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>A sweet and a number: how many the player has, or else what the next level costs, with what the player has if that is too little.</summary>
public sealed class ThematicForCurrencyCounter : UiComponent
{
    [Wired] internal Glyphora m_progressSource = null!;
    [Wired] internal Node m_iconRoot = null!;
    [Wired] internal Shape m_ground = null!;
    internal bool m_showFullProgress;

    /// <summary>There is a level that costs nothing. It shows with the next number.</summary>
    public bool IsFree { get; set; }

    /// <summary>Where rewards land.</summary>
    public Node IconRoot => m_iconRoot;

    public static Node Create(UiRect rect, bool showFullProgress, out ThematicForCurrencyCounter counter)
    {
        var height = rect.SizeDelta.Y;
        counter = new() { m_showFullProgress = showFullProgress };
        counter.m_iconRoot = Kit.Icon(RewardModuleConfig.IconOf(RewardType.ThematicCurrency),
            UiRect.Box(0.8f * height, 0.8f * height, 0.6f * height, 0, Anchor.Left, Anchor.Center), Color.White);
        var text = Kit.Text("", Math.Max(0.44f * height, 26), out counter.m_progressSource, FontWeight.Bold, rect: UiRect.Fill(left: height, right: 0.2f * height));
        var pill = Kit.Pill(rect, counter.m_iconRoot, text.OneLine());
        counter.m_ground = pill.GetComponent<Shape>()!;
        pill.Add(counter);
        return pill;
    }

    public void SetProgress(int progress, int maxProgress)
    {
        if (m_showFullProgress && IsFree)
        {
            m_progressSource.SetText(Terms.Translate("offer.free"));
            m_progressSource.Color = Kit.Teal;
            return;
        }
        var isShort = m_showFullProgress && progress < maxProgress;
        m_progressSource.SetText(isShort ? $"{progress}/{maxProgress}" : $"{(m_showFullProgress ? maxProgress : progress)}");
        (m_progressSource.Color, m_ground.Color) = IsFree ? (Color.White, Kit.Teal) : (isShort ? Kit.Coral : Kit.Ink, Kit.CardColor);
    }

    public void SetProgressWithAnimation(int progress, int maxProgress)
    {
        SetProgress(progress, maxProgress);
        Tweens.Kill(this);
        new Sequence(this).Append(m_iconRoot.ScaleTo(1.25f, 0.08f)).Append(m_iconRoot.ScaleTo(1, 0.14f));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}

/// <summary>Keeps a counter true to the wallet, and shows it for as long as there is a level to buy.</summary>
public abstract class BaseThematicCurrencyCounterPresenter : UIWidget, ICounter
{
    [Wired] internal ThematicForCurrencyCounter m_view = null!;
    internal int m_counterPriority;

    bool m_isFrozen;

    [Inject] protected ThematicForCurrencySettingsProvider Settings { get; private set; } = null!;
    [Inject] protected ThematicForCurrencyLifetimeController Lifetime { get; private set; } = null!;
    [Inject] IThematicCurrencyCounter Wallet { get; set; } = null!;
    [Inject] ICountersContainer Counters { get; set; } = null!;

    public string CounterId => ThematicForCurrencyConstants.Ids.CounterId;
    public Node CounterTransform => m_view.IconRoot;
    public int CounterPriority => m_counterPriority;

    protected virtual bool IsWanted => !Lifetime.IsEventCompleted;

    /// <summary>It tells of levels that cost nothing.</summary>
    protected virtual bool ShowsFreeLevel => true;

    int Count => Wallet.CurrencyCountReactive.CurrentValue;

    public float GetCounterValue() => Count;

    public void SetCounterValue(float value) => Wallet.AddCurrency((int)MathF.Round(value) - Count);

    public void SetViewValue(float value) => m_view.SetProgressWithAnimation((int)MathF.Round(value), Settings.CurrentLevelCost);

    public void FreezeView(bool isFrozen)
    {
        m_isFrozen = isFrozen;
        if (IsInitialized) UpdateView();
    }

    protected override void InternalInitialization()
    {
        LifeTimeDisposables.Add(Lifetime.IsEventActiveReactive.Subscribe(_ => UpdateView()));
        LifeTimeDisposables.Add(Wallet.CurrencyCountReactive.Subscribe(_ => UpdateView()));
    }

    // Nothing flies to a counter that waits in a hidden menu.
    protected override void OnEnabled() => Counters.RegisterCounter(this);

    protected override void OnDisabled()
    {
        Counters.UnregisterCounter(this);
        m_isFrozen = false;
    }

    protected void UpdateView()
    {
        if (m_isFrozen) return;
        (m_view.Node.ActiveSelf, m_view.IsFree) = (IsWanted, ShowsFreeLevel && Settings.IsCurrentLevelStartFree());
        m_view.SetProgress(Count, Settings.CurrentLevelCost);
    }
}

/// <summary>The wallet on the screen of the book. While there is an offer, pressing it leads there.</summary>
public sealed class ThematicForCurrencyMenuCounterPresenter : BaseThematicCurrencyCounterPresenter
{
    [Wired] internal UIButtonWidget m_buttonWidget = null!;

    protected override bool ShowsFreeLevel => false;

    [Inject] ThematicForCurrencyOfferController Offer { get; set; } = null!;

    public static Node Create(UiRect rect, out ThematicForCurrencyMenuCounterPresenter presenter)
    {
        presenter = new();
        var pill = ThematicForCurrencyCounter.Create(UiRect.Box(rect.SizeDelta.X, rect.SizeDelta.Y), showFullProgress: false, out presenter.m_view);
        pill.Add(new Button { Transition = ControlTransition.None });
        return new("Wallet", rect: rect) { presenter, pill.Lit(Corners.Round).With(out presenter.m_buttonWidget) };
    }

    protected override void InternalInitialization()
    {
        base.InternalInitialization();
        LifeTimeDisposables.Add(Offer.TimerExpiredReactive.Subscribe(_ => m_buttonWidget.Interactable = Offer.IsOnOffer));
        LifeTimeDisposables.Add(m_buttonWidget.EventButtonClick.Subscribe(_ => Offer.ShowOfferPopup()));
    }
}

/// <summary>On the event's button in the menu.</summary>
public sealed class ThematicForCurrencyEnterEventCounterPresenter : BaseThematicCurrencyCounterPresenter
{
    public static Node Create(UiRect rect, out ThematicForCurrencyEnterEventCounterPresenter presenter)
    {
        presenter = new() { m_counterPriority = 2 };
        var pill = ThematicForCurrencyCounter.Create(UiRect.Box(rect.SizeDelta.X, rect.SizeDelta.Y), showFullProgress: false, out presenter.m_view);
        return new("Wallet", rect: rect) { presenter, pill };
    }
}

/// <summary>On the start button: the price. A level that was paid for and lost is free; one that goes on has none.</summary>
public sealed class ThematicForCurrencyStartLevelCounterPresenter : BaseThematicCurrencyCounterPresenter
{
    [Wired] internal ThematicForCurrencyEventModeWidget m_modeWidget = null!;

    protected override bool IsWanted => base.IsWanted && !m_modeWidget.IsLevelBegun;

    public static Node Create(UiRect rect, ThematicForCurrencyEventModeWidget modeWidget)
    {
        var presenter = modeWidget.m_startLevelCounterPresenter = new() { m_counterPriority = 1, m_modeWidget = modeWidget };
        var pill = ThematicForCurrencyCounter.Create(UiRect.Box(rect.SizeDelta.X, rect.SizeDelta.Y), showFullProgress: true, out presenter.m_view);
        pill.GetComponent<Graphic>()!.RaycastTarget = false;
        return new("Price", rect: rect) { presenter, pill };
    }

    protected override void InternalInitialization()
    {
        base.InternalInitialization();
        m_modeWidget.OnStateUpdated += UpdateView;
    }
}
