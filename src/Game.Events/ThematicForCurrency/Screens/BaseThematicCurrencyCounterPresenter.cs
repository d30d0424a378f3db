using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.ThematicForCurrency;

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
