/*
 * Tells which products the shop, the level's offer and the store deal with. Most answers ask
 * skipItStatus.IsEnabled anew and keep nothing, so a switch of the module shows at the next call.
 * GetAllShopProducts joins the parts, GetProductById searches that list, and GetProductsForSale
 * adds the offers made inside levels and drops what is free.
 */
using Zarnock.Game.Features.Offers;

namespace Zarnock.Game.Services;

/// <summary>The shop's catalogue. Where there are skip-its, their products stand in place of the hints.</summary>
public sealed class InAppShopProvider(InAppShopConfig config, ISkipItModuleStatus skipItStatus, ISkipItShopProductsInfo skipItProducts)
{
    public const string InGameOfferProductId = "iap_hints_medium", InGameSaleOfferProductId = "iap_hints_medium_sale";

    public string ShopRequestPlacement => skipItStatus.IsEnabled ? "skipit_shop" : "";
    public string InGameRequestPlacement => skipItStatus.IsEnabled ? "skipit_on_level" : "";

    public int GetFreeProductCooldownMinutes() => skipItStatus.IsEnabled ? skipItProducts.FreeSkipItCooldownMinutes : config.FreeProductMinutesCooldown;

    /// <summary>
    /// An enabled module without a free product of its own falls back to the one in the settings,
    /// though the cooldown still comes from the module.
    /// </summary>
    public InAppProductData GetFreeProductData() => (skipItStatus.IsEnabled ? skipItProducts.FreeSkipItProductData : null) ?? config.FreeProduct;

    public IReadOnlyList<InAppProductData> GetShopProducts() => skipItStatus.IsEnabled ? skipItProducts.SkipItProductsData : config.ShopProducts;

    public InAppProductData GetNoAdsProductData() => config.NoAdsProduct;

    public IReadOnlyList<InAppProductData> GetOtherProducts() => config.OtherProducts;

    /// <summary>
    /// Without skip-its the pack is looked up by its constant id in the whole catalogue, so the
    /// result is null when the settings list no such product.
    /// </summary>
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

    /// <summary>
    /// Only the main list is searched, so the no-ads product and the other products are not
    /// considered here.
    /// </summary>
    internal IEnumerable<ProductInfo> GetNonConsumableProducts() =>
        GetShopProducts().Select(product => product.ProductInfo).Where(info => info.ProductType == ProductType.NonConsumable);
}
