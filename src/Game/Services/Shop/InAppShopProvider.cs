using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;

namespace Zarnock.Game.Services;

public sealed class InAppShopConfig : RemoteConfig
{
    [RemoteBoolFieldGrowthbook("enable_send_inapp_purchase_in_af")] internal bool m_enableSendInAppPurchaseInAf;
    [RemoteIntFieldGrowthbook("free_product_minutes_cooldown")] internal int m_freeProductMinutesCooldown = 1440;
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

/// <summary>The shop's catalogue. Where there are skip-its, their products stand in place of the hints.</summary>
public sealed class InAppShopProvider(InAppShopConfig config, ISkipItModuleStatus skipItStatus, ISkipItShopProductsInfo skipItProducts)
{
    public const string InGameOfferProductId = "iap_hints_medium", InGameSaleOfferProductId = "iap_hints_medium_sale";

    public string ShopRequestPlacement => skipItStatus.IsEnabled ? "skipit_shop" : "";
    public string InGameRequestPlacement => skipItStatus.IsEnabled ? "skipit_on_level" : "";

    public int GetFreeProductCooldownMinutes() => skipItStatus.IsEnabled ? skipItProducts.FreeSkipItCooldownMinutes : config.FreeProductMinutesCooldown;

    public InAppProductData GetFreeProductData() => (skipItStatus.IsEnabled ? skipItProducts.FreeSkipItProductData : null) ?? config.FreeProduct;

    public IReadOnlyList<InAppProductData> GetShopProducts() => skipItStatus.IsEnabled ? skipItProducts.SkipItProductsData : config.ShopProducts;

    public InAppProductData GetNoAdsProductData() => config.NoAdsProduct;

    public IReadOnlyList<InAppProductData> GetOtherProducts() => config.OtherProducts;

    public InAppProductData? GetInGameOfferProductData(bool isSale) => skipItStatus.IsEnabled
        ? isSale ? skipItProducts.SkipItSaleInGameOfferData : skipItProducts.SkipItInGameOfferData
        : GetProductById(isSale ? InGameSaleOfferProductId : InGameOfferProductId);

    /// <summary>The free product is none of them.</summary>
    public List<InAppProductData> GetAllShopProducts() => [GetNoAdsProductData(), .. GetShopProducts(), .. GetOtherProducts()];

    public InAppProductData? GetProductById(string productId) => GetAllShopProducts().Find(product => product.Id == productId);

    /// <summary>All that the store has to know, with what is offered inside of levels.</summary>
    public IEnumerable<InAppProductData> GetProductsForSale() => GetAllShopProducts()
        .Concat(new[] { GetInGameOfferProductData(isSale: false), GetInGameOfferProductData(isSale: true) }.OfType<InAppProductData>())
        .Where(product => !product.IsFree);

    internal IEnumerable<ProductInfo> GetNonConsumableProducts() =>
        GetShopProducts().Select(product => product.ProductInfo).Where(info => info.ProductType == ProductType.NonConsumable);
}
