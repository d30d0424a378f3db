using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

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
    [Inject] InAppProductsProvider Products { get; set; } = null!;
    [Inject] PurchasesDataModel Purchases { get; set; } = null!;
    [Inject] RewardModuleController Gifts { get; set; } = null!;

    /// <summary>Null without an event.</summary>
    public abstract IEventOfferTerms? OfferTerms { get; }

    /// <summary>It runs, has something to give, and the player has a use for that.</summary>
    public bool IsOnOffer => !TimerExpiredReactive.CurrentValue && !IsEventCompleted && GetRewards().Count > 0;

    /// <summary>Nobody can use any more what it sells.</summary>
    public bool IsEventOver => m_lifetime.ActiveEventStorageData?.IsEventExpired() != false;

    protected abstract bool IsEventCompleted { get; }

    bool CanBeBought => m_storage.OfferPurchasingCount < OfferTerms?.OfferPurchaseLimit;

    public abstract List<RewardData> GetRewards();

    public void ShowOfferPopup() => m_flow.ShowOfferPopup();

    public void IncreaseOfferPurchasingCount()
    {
        m_storage.IncreaseOfferPurchasingCount();
        if (!CanBeBought) StopTimer();
    }

    /// <summary>What was paid for only after the event comes with the next one.</summary>
    public void KeepForNextEvent(string productId)
    {
        Purchases.Data.UnclaimedProducts.Add(productId);
        Purchases.Save();
    }

    public void TryAutoShowOffer()
    {
        if (!IsOnOffer || OfferTerms is not { } terms || IsEventOver) return;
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
        if (!m_lifetime.IsEventActiveReactive.CurrentValue) return;
        while (TryGiveUnclaimed()) { }
        if (CanBeBought) base.StartTimer();
    }

    /// <summary>The game may have ended between payment and reward.</summary>
    bool TryGiveUnclaimed() => !IsEventOver && GetRewards() is { Count: > 0 } rewards
        && Products.GetProductDataById(OfferTerms?.OfferProductId ?? "") is { ProductInfo.AndroidId: var product }
        && Purchases.TryClaim(product, () =>
        {
            Gifts.Keep(rewards);
            m_storage.IncreaseOfferPurchasingCount();
        });
}
