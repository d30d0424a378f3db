using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Services;

public sealed class VipSubscriptionButtonController : OfferButtonController
{
    /// <summary>The offer that lasts for good has the same place, and keeps it. The store has both.</summary>
    protected override bool CanShow => Provider.IsOnSale && !NoAdsOffer.IsOpen;

    [Inject] VipSubscriptionOfferProvider Provider { get; set; } = null!;
    [Inject] VipSubscriptionOffer Offer { get; set; } = null!;

    protected override void OnButtonClick() => Offer.Open(m_placement);
}

public class VipSubscriptionButtonWidget : MenuOfferItemWidget;

/// <summary>In a level the button stays when the pass is bought, and shows that it is.</summary>
public sealed class VipSubscriptionButtonInGameWidget : VipSubscriptionButtonWidget
{
    [Wired] internal Node m_onMark = null!;
    internal string m_placement = "level";

    [Inject] VipSubscriptionOfferProvider Provider { get; set; } = null!;
    [Inject] VipSubscriptionOffer Offer { get; set; } = null!;
    [Inject] NoAdsOffer NoAdsOffer { get; set; } = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        AddListener(() => Offer.Open(m_placement));
        LifeTimeDisposables.Add(NoAdsOffer.Watch(UpdateShowStatus));
        UpdateShowStatus();
    }

    void UpdateShowStatus()
    {
        Node.ActiveSelf = Provider.IsModuleEnabledAndAvailable;
        Interactable = Provider.IsOnSale;
        m_onMark.ActiveSelf = !Interactable;
    }
}
