namespace Zarnock.Game.Services;

/// <summary>The store in which the player pays. It answers through the listener: on the main thread, and never in the frame of the question.</summary>
public interface IStoreController
{
    /// <summary>The term of what the store wants the player to know before buying; null when there is nothing.</summary>
    string? Notice { get; }

    /// <summary>May throw. That it is connected is told to the listener.</summary>
    Task Connect(IStoreListener listener);

    void FetchProducts(IReadOnlyList<ProductDefinition> definitions);

    /// <summary>Tells what the player owns, and delivers again what was never confirmed.</summary>
    void FetchPurchases();

    /// <summary>Null for one that was not fetched.</summary>
    StoreProduct? GetProductById(string productId);

    void PurchaseProduct(StoreProduct product);

    /// <summary>The game has given what was paid for. Until then the store delivers the order at every start.</summary>
    void ConfirmPurchase(StoreOrder order);

    /// <param name="callback">Is told whether it worked, or why not.</param>
    void RestoreTransactions(Action<bool, string?> callback);
}
