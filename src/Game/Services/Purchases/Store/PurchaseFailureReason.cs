/*
 * Lists why a purchase can fail; SendFailed reports UserCancelled as a step of its own and sends
 * the others by name, so renaming one changes the analytics.
 */
namespace Zarnock.Game.Services;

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
