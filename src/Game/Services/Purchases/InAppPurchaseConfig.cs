using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class InAppPurchaseConfig : RemoteConfig
{
    [RemoteStringFieldGrowthbook("iap_no_ads_product_id")] internal string m_noAdsProductId = "";
    [RemoteStringFieldGrowthbook("iap_subscription_product_id")] internal string m_subscriptionProductId = "";
    [RemoteBoolFieldGrowthbook("iap_subscription_offer_enabled")] public bool SubscriptionOfferEnabled = true;
    [RemoteIntFieldGrowthbook("iap_subscription_offer_period_hours")] public int SubscriptionOfferPeriodHours = 12;
    [RemoteStringFieldGrowthbook("iap_subscription_default_price")] public string SubscriptionDefaultPrice = "$5.99";
    [RemoteIntFieldGrowthbook("iap_init_timeout")] public int InitTimeoutSec = 5;

    /// <summary>Consumable products that none of the catalogues lists.</summary>
    [RemoteJSONFieldGrowthbook("iap_products_list", typeof(string[]))] internal string[] m_productIds = [];

    internal bool m_subscriptionHasTrial = true;
    internal string[] m_currencyUrls = [];
    internal int m_currencyRateRequestTimeout = 3;

    /// <summary>Switched off, nothing is bought or restored.</summary>
    internal bool m_isActive = true;

    /// <summary>The start of the game connects the store. Otherwise the first purchase that is tried does, and fails.</summary>
    internal bool m_bindInitWaiter = true;

    /// <summary>The start of the game waits while the subscription is offered.</summary>
    internal bool m_bindSubscriptionWaiter;

    readonly List<ProductInfo> m_addedProducts = [];

    public ProductInfo NoAdsProductInfo => Describe(m_noAdsProductId, ProductType.NonConsumable);
    public ProductInfo SubscriptionProductInfo => Describe(m_subscriptionProductId, ProductType.Subscription);
    public IEnumerable<ProductInfo> Products => m_addedProducts.Concat(m_productIds.Select(id => Describe(id, ProductType.Consumable)));
    public IReadOnlyList<string> CurrencyUrls => m_currencyUrls;

    /// <summary>In seconds.</summary>
    public int CurrencyRateRequestTimeout => m_currencyRateRequestTimeout;

    public ProductInfo? GetProductInfo(string productId) => Products.FirstOrDefault(product => product.AndroidId == productId);

    /// <summary>Has the store offer one more product. It counts only before the store is connected.</summary>
    public void AddProduct(ProductInfo product)
    {
        if (!m_addedProducts.Exists(known => known.AndroidId == product.AndroidId)) m_addedProducts.Add(product);
    }

    public void ToJson() => MetaLogger.Get(LogCategories.Iap).Log(JsonConvert.SerializeObject(Products));

    ProductInfo Describe(string id, ProductType type) => new() { AndroidId = id, IosId = id, ProductType = type, SubscriptionHasTrial = m_subscriptionHasTrial };
}
