/*
 * Holds a product as remote JSON describes it, with ids and default prices for two platforms, and
 * turns it into the shop's own product data, with the shop id, type and rewards supplied by the
 * caller.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Services;

/// <summary>A product that remote settings name.</summary>
public class RemoteProductData
{
    /// <summary>
    /// Left empty, it makes NoAdsProvider offer the shop's own product.
    /// </summary>
    [JsonProperty("android_product_id")] public string AndroidId = "";
    [JsonProperty("ios_product_id")] public string IosId = "";
    [JsonProperty("android_default_price")] public float AndroidDefaultPrice;
    [JsonProperty("ios_default_price")] public float IosDefaultPrice;

    public string GetProductId() => AndroidId;
    public float GetDefaultPrice() => AndroidDefaultPrice;

    /// <summary>As the shop would list it.</summary>
    public InAppProductData ToShopProduct(string id, ProductType type, InAppProductRewardData rewards) => new()
    {
        Id = id, ProductInfo = new() { AndroidId = AndroidId, IosId = IosId, ProductType = type },
        DefaultPriceData = new(AndroidDefaultPrice, IosDefaultPrice), RewardData = rewards,
    };
}
