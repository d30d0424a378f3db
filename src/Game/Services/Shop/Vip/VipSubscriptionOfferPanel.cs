/*
 * Shows the offer of the pass and starts its purchase. ShowPanel fills price, duration and hints
 * from the provider's current settings, records the time of showing and connects the two buttons.
 * A purchase closes the panel and then tells the shared offer code, which fires the signals that
 * bring the first gift. The placement in the panel's data goes with the purchase, to tell where
 * the offer was opened.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <param name="analyticsPlacement">Where the offer came from.</param>
public sealed class VipSubscriptionOfferPanelData(string analyticsPlacement) : UIPanelData
{
    public string AnalyticsPlacement => analyticsPlacement;
}

/// <summary>Sells the pass.</summary>
public sealed class VipSubscriptionOfferPanel : UiPanelAnimated<VipSubscriptionOfferPanelData>, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_buyButton = null!;
    [Wired] internal Glyphora m_daysCountText = null!, m_descriptionText = null!, m_hintsCountText = null!;
    [Wired] internal Node m_hintRoot = null!;

    [Inject] VipSubscriptionOfferProvider Provider { get; set; } = null!;
    [Inject] VipSubscriptionOfferAnalytics Analytics { get; set; } = null!;
    [Inject] VipSubscriptionOfferStorageModel StorageModel { get; set; } = null!;
    [Inject] VipSubscriptionOffer Offer { get; set; } = null!;
    [Inject] InAppManager InAppManager { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        var settings = Provider.Settings;
        m_buyButton.SetText(InAppManager.GetPrice(Provider.GetShopProduct()));
        m_daysCountText.SetText(Terms.Translate("N days", settings.DaysDuration));
        // The settings may name their own text. Without one the common "vip.about" is used, and
        // either is given the number of days.
        m_descriptionText.SetText(Terms.Translate(settings.DescriptionKey ?? "vip.about", settings.DaysDuration));
        // It ends at the hour at which it was bought, and so touches one day more.
        m_hintsCountText.SetText(Terms.Translate("Up to N Hints", settings.RewardHintCount * (settings.DaysDuration + 1)));
        // Without daily hints the row would promise 0, so it is hidden. With 3 a day for 7 days it
        // reads 3 * (7 + 1) = 24.
        m_hintRoot.ActiveSelf = settings.RewardHintCount > 0;
        // Stored as soon as the offer is shown, so it counts whether the player buys or not.
        StorageModel.Data.LastShowedTimestamp = TimeExtensions.GetNowTimestamp();
        StorageModel.Save();
        base.ShowPanel(showInstant);
        Subscribe(m_closeButton.EventButtonClick, _ => InvokeHidePanel());
        Subscribe(m_buyButton.EventButtonClick, _ => OnPurchaseProduct());
    }

    /// <summary>
    /// The panel is told to hide before OnPurchased stirs the popup queue, so the offer is on its
    /// way out when the gift comes. Without data an empty placement is sent.
    /// </summary>
    void OnPurchaseProduct() => InAppManager.TryPurchaseProduct(Provider.ProductId, Data?.AnalyticsPlacement ?? "", _ =>
    {
        InvokeHidePanel();
        Offer.OnPurchased();
    }, analyticsParams: Analytics.GetInAppPurchaseParameters()).Forget();
}
