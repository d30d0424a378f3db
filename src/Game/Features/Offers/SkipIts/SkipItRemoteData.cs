/*
 * Gives the remote JSON its shape: switches, amounts, shop products and the price at each
 * placement. What the JSON leaves out keeps its default, so an empty object means a feature that
 * is off, with no products and no placements.
 */
using Newtonsoft.Json;
using Zarnock.Game.Services;

namespace Zarnock.Game.Features.Offers;

/// <summary>Where a skip-it can stand in for a video.</summary>
public enum SkipItPlacementType
{
    /// <summary>Wherever the player has them at all.</summary>
    Default = -1,
    /// <summary>
    /// Json.NET reads these by number or by name, so neither may change while settings in use carry
    /// it.
    /// </summary>
    Revive = 0,
    BuyHintOnLevel = 1,
}

/// <summary>
/// Has no JsonProperty names, so by default Json.NET goes by the members' own, and renaming one
/// changes what is read.
/// </summary>
public sealed class SkipItPlacementData
{
    public SkipItPlacementType PlacementType { get; set; }
    public int SkipItsCount { get; set; }
}

public sealed class SkipItRemoteData
{
    [JsonProperty("enabled")] public bool Enabled { get; set; }
    /// <summary>What a player gets when the feature begins for him.</summary>
    [JsonProperty("skipits_on_start")] public int DefaultSkipitsCount { get; set; }
    [JsonProperty("free_skipit_minutes_cooldown")] public int FreeSkipItCooldownMinutes { get; set; }
    [JsonProperty("first_use_for_free")] public bool IsFirstSkipItFree { get; set; }
    [JsonProperty("free_skipit_product_data")] public InAppProductData? FreeSkipItProductData { get; set; }
    [JsonProperty("skipit_ingame_product_data")] public InAppProductData? SkipItInGameProductData { get; set; }
    [JsonProperty("skipit_sale_ingame_product_data")] public InAppProductData? SkipItSaleInGameProductData { get; set; }
    [JsonProperty("skipit_shop_products_data")] public InAppProductData[] SkipItShopProductsData { get; set; } = [];
    [JsonProperty("skipits_placements_data")] public SkipItPlacementData[] PlacementsData { get; set; } = [];
}
