/*
 * Holds a product's ids in both stores, its type and its trial flag; ProductId hands out the
 * Android id and is kept out of the JSON.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Services;

/// <summary>How the stores know a product.</summary>
public sealed class ProductInfo
{
    public string AndroidId { get; init; } = "";
    public string IosId { get; init; } = "";
    public ProductType ProductType { get; init; }
    public bool SubscriptionHasTrial { get; init; } = true;

    [JsonIgnore] public string ProductId => AndroidId;

    public override string ToString() => $"[ProductInfo ProductType=[{ProductType}] AndroidId=[{AndroidId}] IosId=[{IosId}]]";
}
