/*
 * Builds the analytics events and purchase parameters of the pass, so that every way to the offer
 * reports the same names. The panel, the module and the shared opening code call it, and product
 * and duration come from the provider.
 */
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed class VipSubscriptionOfferAnalytics(VipSubscriptionOfferProvider provider, AnalyticsProvider analytics)
{
    const string Name = "vip_subscription";

    /// <summary>
    /// The trigger type is asked first, so a closed shop wins even when the player has just come
    /// from a level.
    /// </summary>
    public static string GetAnalyticsTrigger(PopupTriggerType triggerType) =>
        triggerType == PopupTriggerType.ShopClosedInMenu ? "shop_closed" : GameStateProvider.EnterHudFromLevel ? "exit_level" : "enter_hud";

    /// <summary>
    /// A duration of 7 days is sent as "7_days".
    /// </summary>
    public Dictionary<string, object?> GetInAppPurchaseParameters() => new() { ["type"] = Name, ["offers"] = $"{provider.DaysDuration}_days" };

    public void SenOfferShowPopupEvent(string screenName, string trigger) => analytics.CustomEvent("offer_show_popup", new()
    {
        ["popup_name"] = Name, ["type"] = Name, ["screen_name"] = screenName, ["trigger"] = trigger, ["payer_segment"] = 0, ["offers"] = provider.ProductId,
    });

    public void SendOfferPushEvent(string screenName) => analytics.CustomEvent("no_ads_push", new() { ["screen_name"] = screenName, ["type"] = Name });
}
