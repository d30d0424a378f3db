using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zarnock.Game.Services;

public enum OrderState
{
    Pending,
    Confirmed,
    Deferred,
    Failed,
}

/// <summary>Callers and analytics are told the names.</summary>
public enum PurchaseFailureReason
{
    Unknown,
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    ValidationFailure,
    StoreNotConnected,
    PurchaseMissing,
    UserNotAuthenticated,
    NotSupported,
    OrderCancelled,
    OrderStateChanged,
}

public sealed record SubscriptionInfo(string ProductId, bool IsSubscribed);

/// <summary>One purchase, as far as it has come.</summary>
public sealed record StoreOrder(OrderState State, IReadOnlyList<StoreProduct> Cart, string TransactionId = "", string Receipt = "")
{
    public PurchaseFailureReason FailureReason { get; init; }
    public string Details { get; init; } = "";
    public SubscriptionInfo? Subscription { get; init; }
}

public static class OrderExtensions
{
    public static StoreProduct? GetProduct(this StoreOrder? order) => order?.Cart is [var first, ..] ? first : null;

    /// <summary>A member of the store's own record, which a receipt holds as JSON in JSON in JSON. Null when the receipt has another shape.</summary>
    public static string? ReadReceipt(this StoreOrder order, string member)
    {
        try
        {
            return Read(Read(Read(order.Receipt, "Payload"), "json"), member);
        }
        catch (JsonException)
        {
            return null;
        }

        static string? Read(string? json, string name) => string.IsNullOrEmpty(json) ? null : JObject.Parse(json)[name]?.ToString();
    }
}
