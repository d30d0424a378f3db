/*
 * Holds the shop's catalogue and two remotely set values, with defaults that apply until others
 * are set. The fields are internal so that the assembly can fill them, while others read them
 * through the properties.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class InAppShopConfig : RemoteConfig
{
    [RemoteBoolFieldGrowthbook("enable_send_inapp_purchase_in_af")] internal bool m_enableSendInAppPurchaseInAf;
    /// <summary>
    /// 1440 minutes are 24 hours.
    /// </summary>
    [RemoteIntFieldGrowthbook("free_product_minutes_cooldown")] internal int m_freeProductMinutesCooldown = 1440;
    /// <summary>
    /// IsFree makes the shop controller hand the product out as a claim instead of asking the
    /// store.
    /// </summary>
    internal InAppProductData m_noAdsProductData = new(), m_freeHintProductData = new() { IsFree = true };
    internal InAppProductData[] m_shopProductsData = [], m_otherProductsData = [];

    public bool EnableSendInAppPurchaseInAf => m_enableSendInAppPurchaseInAf;
    public int FreeProductMinutesCooldown => m_freeProductMinutesCooldown;
    public InAppProductData NoAdsProduct => m_noAdsProductData;
    public InAppProductData FreeProduct => m_freeHintProductData;
    public IReadOnlyList<InAppProductData> ShopProducts => m_shopProductsData;

    /// <summary>Those that are sold, but not listed.</summary>
    public IReadOnlyList<InAppProductData> OtherProducts => m_otherProductsData;
}
