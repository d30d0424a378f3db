namespace Zarnock.Game.Services;

/// <summary>What features sell outside of the shop. The store offers all that is listed here.</summary>
public sealed class InAppProductsConfig
{
    public InAppProductsConfigData[] Data { get; init; } = [];
}

public sealed class InAppProductsConfigData
{
    public string ProductId { get; init; } = "";
    public InAppProductDefaultPriceData DefaultPrice { get; init; } = new();
    public ProductInfo ProductInfo { get; init; } = new();
}

public sealed class InAppProductsProvider(InAppProductsConfig config)
{
    public InAppProductsConfigData? GetProductDataById(string productId) => Array.Find(config.Data, data => data.ProductId == productId);

    public ProductInfo? GetProductInfoById(string productId) => GetProductDataById(productId)?.ProductInfo;
}
