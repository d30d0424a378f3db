/*
 * Turns the steps of a purchase into analytics events and keeps the dollar value of purchases in
 * AnalyticsModel. The callers pack a purchase into PurchaseFacts, whose placement and product type
 * decide which event is sent. Started, cancelled, failed and completed go through Send, which
 * prefixes the step with subs_purchase_ or inapp_purchase_; restored products and the dollar value
 * have events of their own. Dollar values come from GetProductUsdPrice, where 0 means that there
 * is nothing to report or store.
 */
using System.Globalization;
using Zarnock.Engine.Platform;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Zarnock.Game.Services;

/// <param name="Price">A number in the store's currency.</param>
/// <param name="CustomParameters">What whoever asked for the purchase has to tell.</param>
sealed record PurchaseFacts(StoreProduct Product, string Price, string Placement, double Quantity, Parameters? CustomParameters)
{
    public string Currency => Product.Metadata?.IsoCurrencyCode ?? "";
    public bool IsSubscription => Product.Type == ProductType.Subscription;
    /// <summary>
    /// An empty placement counts as restored, and so does one such as "settings_restore"; the
    /// comparison is case-sensitive.
    /// </summary>
    public bool IsRestored => Placement == "" || Placement.Contains("restore");
}

/// <summary>Reports each step of a purchase, and keeps what it was worth in dollars.</summary>
sealed class PurchaseAnalytics(IAnalytics analytics, AnalyticsModel analyticsModel, InAppPurchaseConfig config, CurrencyRatesData currencyRates)
{
    static CategoryLogger Logger => MetaLogger.Get(LogCategories.Iap);

    public void SendStarted(PurchaseFacts purchase) => Send(purchase, "started");

    public void SendFailed(PurchaseFacts purchase, PurchaseFailureReason reason)
    {
        if (reason == PurchaseFailureReason.UserCancelled) Send(purchase, "cancelled");
        else Send(purchase, "failed", more: new() { ["fail_reason"] = reason.ToString() });
    }

    public void SendFinished(PurchaseFacts purchase, StoreOrder order)
    {
        // Null when the receipt has another shape. A subscription is then sent without token and
        // order id, other products with an empty receipt_number.
        var orderId = order.ReadReceipt("orderId");
        if (purchase.IsSubscription)
        {
            // A restored subscription sends nothing, while other restored products get an event of
            // their own below, so that neither counts as a new sale.
            if (purchase.IsRestored) return;
            Send(purchase, "completed", AnalyticsType.All, orderId is null ? null : new() { ["purchase_token"] = order.ReadReceipt("purchaseToken"), ["order_id"] = orderId });
            return;
        }
        if (purchase.IsRestored)
        {
            analytics.CustomEvent("inapp_purchase_restored", new(GetParameters(purchase)) { ["receipt_number"] = orderId ?? "" });
            return;
        }
        var revenue = new Parameters { ["af_revenue"] = purchase.Price, ["af_currency"] = purchase.Currency };
        Send(purchase, "completed", AnalyticsType.All, new(revenue) { ["receipt_number"] = orderId ?? "" });
        // Skipped when there is no dollar value. The revenue is copied for each event, so
        // receipt_number from the one above does not get into this one.
        if (GetProductUsdPrice(purchase) is not 0 and var value)
            analytics.CustomEvent("inapp_purchase", new(revenue) { ["value"] = value }, AnalyticsType.Firebase | AnalyticsType.Appsflyer, trackDefaultParams: false);
    }

    public void SendInitFailed() => analytics.CustomEvent("purchases_init_failed", new()
    {
        ["internet_reachability"] = Device.Current.Reachability switch
        {
            Reachability.None => "NotReachable",
            Reachability.Carrier => "ReachableViaCarrierDataNetwork",
            _ => "ReachableViaLocalAreaNetwork",
        },
    });

    public void CalculateInAppPurchase(PurchaseFacts purchase)
    {
        var (time, value) = (TimeExtensions.GetNowTimestamp(), GetProductUsdPrice(purchase));
        // Zero comes from missing rates, an unknown currency or a price of zero, and none of these
        // may enter the saved history.
        if (value == 0) return;
        analyticsModel.Data.InappPurchases.TryAdd(time, value);
        analyticsModel.Save();
        Logger.Log($"InApp purchase saved to AnalyticsData, time: {time}, price USD: {value}");
    }

    static Parameters GetParameters(PurchaseFacts purchase) =>
        new() { ["price"] = purchase.Price, ["currency"] = purchase.Currency, ["screen_name"] = purchase.Placement, ["product_id"] = purchase.Product.Id };

    void Send(PurchaseFacts purchase, string step, AnalyticsType senders = AnalyticsType.Default, Parameters? more = null)
    {
        // The dictionary constructor throws on a repeated key, so more must not contain price,
        // currency, screen_name or product_id.
        var parameters = new Parameters(GetParameters(purchase).Concat(more ?? []));
        if (purchase.IsSubscription)
        {
            parameters["trial"] = config.SubscriptionProductInfo.SubscriptionHasTrial;
            analytics.CustomEvent($"subs_purchase_{step}", parameters, senders);
            return;
        }
        parameters["quantity"] = purchase.Quantity.ToString(CultureInfo.InvariantCulture);
        // A caller's parameter never replaces one set above: with a custom "price" the store's
        // price stays and a warning is logged.
        foreach (var (key, value) in purchase.CustomParameters ?? [])
            if (!parameters.TryAdd(key, value)) Logger.LogWarning($"Param with name {key} already exists in event 'inapp_purchase_started'");
        analytics.CustomEvent($"inapp_purchase_{step}", parameters, senders);
    }

    decimal GetProductUsdPrice(PurchaseFacts purchase)
    {
        if (!currencyRates.Inited)
        {
            Logger.LogWarning("Currency rates are not loaded, price in usd will return 0");
            return 0;
        }
        // Rates count units of a currency per dollar: a price of "9.20" at a rate of 0.92 gives
        // 10. A missing currency reads as 0 and falls through to the warning, which also prevents
        // a division by zero. The price must use a dot for decimals, since the invariant culture
        // takes a comma as a group separator.
        if (currencyRates.Rates.GetValueOrDefault(purchase.Currency) is > 0 and var rate) return decimal.Parse(purchase.Price, CultureInfo.InvariantCulture) / rate;
        Logger.LogWarning($"Can't find usd rate for currency with iso code {purchase.Currency}, price in usd will return 0");
        return 0;
    }
}
