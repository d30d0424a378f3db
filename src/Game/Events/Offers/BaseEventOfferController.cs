using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

/// <summary>What an event's offer costs, and how often it may come.</summary>
public interface IEventOfferTerms
{
    string? OfferProductId { get; }
    float OfferSalePercent { get; }

    /// <summary>From the start of the event.</summary>
    int OfferLifetimeMinutes { get; }

    int OfferPurchaseLimit { get; }

    /// <summary>So often it comes by itself before it keeps quiet for a while.</summary>
    int OfferReshowCount { get; }

    int OfferReshowCooldownMinutes { get; }
}

public interface IEventOfferStorage
{
    int OfferPurchasingCount { get; }

    /// <summary>Since the game was started, or since the last pause began.</summary>
    int OfferAutoShowCount { get; set; }

    /// <summary>When the last pause began, by the local clock.</summary>
    DateTime OfferAutoShowDate { get; }

    void IncreaseOfferPurchasingCount();
    void SetAutoShowOfferDate(DateTime date);
}

/// <summary>The pack that an event sells in its first days. Its timer is expired whenever there is nothing to buy.</summary>
public abstract class BaseEventOfferController : EventTimerMechanic
{
    readonly BaseEventLifetimeController m_lifetime;
    readonly IEventOfferStorage m_storage;
    readonly BaseEventOfferFlow m_flow;

    protected BaseEventOfferController(
        BaseEventLifetimeController lifetime, TimeController timeController, IEventOfferStorage storage, BaseEventOfferFlow flow)
        : base(lifetime, timeController) => (m_lifetime, m_storage, m_flow) = (lifetime, storage, flow);

    [Inject] GameTime Time { get; set; } = null!;

    /// <summary>Null without an event.</summary>
    public abstract IEventOfferTerms? OfferTerms { get; }

    /// <summary>It runs, has something to give, and the player has a use for that.</summary>
    public bool IsOnOffer => !TimerExpiredReactive.CurrentValue && !IsEventCompleted && GetRewards().Count > 0;

    protected abstract bool IsEventCompleted { get; }

    bool CanBeBought => m_storage.OfferPurchasingCount < OfferTerms?.OfferPurchaseLimit;

    public abstract List<RewardData> GetRewards();

    public void ShowOfferPopup() => m_flow.ShowOfferPopup();

    public void IncreaseOfferPurchasingCount()
    {
        m_storage.IncreaseOfferPurchasingCount();
        if (!CanBeBought) StopTimer();
    }

    public void TryAutoShowOffer()
    {
        if (!IsOnOffer || OfferTerms is not { } terms || m_lifetime.ActiveEventStorageData?.IsEventExpired() != false) return;
        var now = Time.LocalNow;
        if (now < m_storage.OfferAutoShowDate.AddMinutes(terms.OfferReshowCooldownMinutes) || m_storage.OfferAutoShowCount >= terms.OfferReshowCount) return;
        ShowOfferPopup();
        if (++m_storage.OfferAutoShowCount < terms.OfferReshowCount) return;
        m_storage.OfferAutoShowCount = 0;
        m_storage.SetAutoShowOfferDate(now);
    }

    protected override TimeSpan GetTimerValue(DateTime now) => m_lifetime.ActiveEventStorageData is { } data && OfferTerms is { } terms
        ? data.StartDateTime.AddMinutes(terms.OfferLifetimeMinutes) - now
        : TimeSpan.Zero;

    protected override void StartTimer()
    {
        if (m_lifetime.IsEventActiveReactive.CurrentValue && CanBeBought) base.StartTimer();
    }
}

/// <summary>Shows the popup of an offer, one at a time.</summary>
public abstract class BaseEventOfferFlow
{
    CancellationTokenSource? m_showing;

    public void ShowOfferPopup()
    {
        if (m_showing is null) ShowOfferPopupAsync().Forget();
    }

    public void CancelShowingOfferPopup() => m_showing?.Cancel();

    protected abstract Task Present(CancellationToken token);

    async Task ShowOfferPopupAsync()
    {
        using var showing = m_showing = new();
        try
        {
            await Present(showing.Token);
        }
        finally
        {
            m_showing = null;
        }
    }
}
