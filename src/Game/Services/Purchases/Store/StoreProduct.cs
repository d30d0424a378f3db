namespace Zarnock.Game.Services;

/// <summary>Settings hold the numbers.</summary>
public enum ProductType
{
    Consumable = 0,
    NonConsumable = 1,
    Subscription = 2,
}

/// <summary>What the game asks the store for.</summary>
public sealed record ProductDefinition(string Id, ProductType Type);

/// <summary>A price in the player's own currency.</summary>
public sealed record ProductMetadata(string LocalizedPriceString, string IsoCurrencyCode, decimal LocalizedPrice);

/// <summary>A product as the store offers it.</summary>
public sealed record StoreProduct(ProductDefinition Definition, ProductMetadata? Metadata, bool AvailableToPurchase = true)
{
    public string Id => Definition.Id;
    public ProductType Type => Definition.Type;
}
