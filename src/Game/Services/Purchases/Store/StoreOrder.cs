/*
 * Describes an order and its state as the store reports it. FailureReason is Unknown unless it is
 * set, so look at State to tell whether the order failed.
 */
namespace Zarnock.Game.Services;

public enum OrderState
{
    Pending,
    Confirmed,
    Deferred,
    Failed,
}

public sealed record SubscriptionInfo(string ProductId, bool IsSubscribed);

/// <summary>One purchase, as far as it has come.</summary>
public sealed record StoreOrder(OrderState State, IReadOnlyList<StoreProduct> Cart, string TransactionId = "", string Receipt = "")
{
    public PurchaseFailureReason FailureReason { get; init; }
    public string Details { get; init; } = "";
    public SubscriptionInfo? Subscription { get; init; }
}
