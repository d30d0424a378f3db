namespace Zarnock.Game.Services;

public interface IStoreListener
{
    void OnStoreConnected();
    void OnStoreDisconnected(string message, bool isRetryable);
    void OnProductsFetched();
    void OnProductsFetchFailed(string reason);
    void OnPurchasesFetched(IReadOnlyList<StoreOrder> orders);
    void OnPurchasesFetchFailed(string message);

    /// <summary>It is paid for.</summary>
    void OnPurchasePending(StoreOrder order);

    /// <summary>The answer to a confirmation: the order is confirmed, or has failed.</summary>
    void OnPurchaseConfirmed(StoreOrder order);
    void OnPurchaseFailed(StoreOrder order);

    /// <summary>Somebody else has to agree first.</summary>
    void OnPurchaseDeferred(StoreOrder order);
}
