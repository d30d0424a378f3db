/*
 * Takes a store order from its delivery to its end. A pending order is granted by ProcessPurchase,
 * unless the saved ledger or the list of owned products shows that it was before, and is then
 * confirmed; a confirmation that fails is handed to the retries. Deferred and failed orders grant
 * nothing. EndRequest decides whether an outcome belongs to what the player is waiting for, by way
 * of m_request and m_purchaseInProgress, which TryPurchaseProduct sets.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Services;

// What becomes of an order.
public partial class InAppManager
{
    const int k_MaxGrantedTransactionIds = 128;

    /// <summary>The last one seen of each product.</summary>
    readonly Dictionary<string, StoreOrder> m_ordersByProductId = [];

    /// <summary>
    /// Made at first use, because Store is injected and not yet there while the object is
    /// constructed.
    /// </summary>
    ConfirmationRetries Retries => field ??= new(Store, m_life.Token);

    void IStoreListener.OnPurchasePending(StoreOrder order)
    {
        if (order.GetProduct() is { } product) ProcessPurchase(order, product);
        else Logger.LogWarning("OnPurchasePending: order has no product, confirming it to avoid an endless re-delivery.");
        // Comes after ProcessPurchase has saved the grant. The other way round, a game that ended
        // in between would leave the player with a closed order and no goods.
        Store.ConfirmPurchase(order);
    }

    void IStoreListener.OnPurchaseConfirmed(StoreOrder order)
    {
        var id = order.GetProduct()?.Id ?? "";
        // Failed confirmations arrive here as well; the state tells them apart.
        if (order.State == OrderState.Confirmed)
        {
            Remember(order);
            Retries.Settle(order);
            Logger.Log($"OnPurchaseConfirmed: Product: '{id}'");
            return;
        }
        Logger.LogWarning($"OnPurchaseConfirmed: FAIL. FailureReason: {order.FailureReason}, Details: {order.Details}");
        // The retry needs the pending order from the cache, not the failed one. The transaction is
        // compared because a newer order of the same product may have taken its place there.
        if (FindPending(id) is { } pending && pending.TransactionId == order.TransactionId) Retries.Enqueue(pending);
        else Logger.LogWarning($"OnConfirmationFailed: no pending order cached for '{id}', transaction '{order.TransactionId}' cannot be retried this session.");
    }

    void IStoreListener.OnPurchaseFailed(StoreOrder order) => OnPurchaseFailed(order);

    void IStoreListener.OnPurchaseDeferred(StoreOrder order)
    {
        Logger.Log($"OnPurchaseDeferred: Product: '{order.GetProduct()?.Id}'. Waiting for approval, content is not granted.");
        // An order of another product must not end the wait for the current one. Otherwise the
        // wait ends but m_request stays, so a late approval in this session still reaches its
        // SuccessAction, provided no other purchase has replaced it.
        if (IsBusyWithAnother(order.GetProduct()?.Id ?? "")) return;
        Presenter.HideLoadingScreen();
        m_purchaseInProgress = false;
        SignalBus.Fire<InAppPurchaseFinished>();
    }

    protected virtual void ProcessPurchase(StoreOrder order, StoreProduct product)
    {
        // Worked out first, since EndRequest clears both fields later. An order that was deferred
        // and then approved counts as restored too.
        var isRestored = !m_purchaseInProgress || m_request?.ProductId != product.Id;
        Remember(order);
        // The store may deliver an order again when its confirmation didn't get through. The
        // ledger keeps it from being granted twice, even after a restart.
        if (Purchases.Data.GrantedTransactionIds.Contains(order.TransactionId))
        {
            Logger.Log($"ProcessPurchase: SKIP. Transaction '{order.TransactionId}' for '{product.Id}' was already granted, confirming only.");
            FailPurchase(product.Id, "AlreadyGranted");
        }
        else
        {
            // An owned product is not given again, yet it counts as a success, so a waiting
            // request is ended and its callback runs.
            if (IsOwned(product)) Logger.Log($"ProcessPurchase: SKIP. Product: '{product.Id}' already purchased/restored!");
            else Grant(order, product);
            OnPurchaseSuccess(order, product, isRestored);
        }
        EventPurchasesUpdated?.Invoke();
    }

    protected virtual void OnPurchaseSuccess(StoreOrder order, StoreProduct product, bool isRestored)
    {
        var request = EndRequest(product.Id);
        // The order is granted: it has to be confirmed whatever becomes of a listener.
        Log.Try(() => request?.SuccessAction?.Invoke(product));
        Log.Try(() => EventPurchasesSuccess?.Invoke(order, product, isRestored));
        Analytics.CalculateInAppPurchase(Describe(product));
        // Held back while a purchase is in progress, such as one of another product that this
        // order came in between.
        if (!m_purchaseInProgress) SignalBus.Fire<InAppPurchaseFinished>();
    }

    protected virtual void OnPurchaseFailed(StoreOrder order)
    {
        var (product, reason) = (order.GetProduct(), order.FailureReason);
        // An order without a product is put down to the current request, so that the player
        // doesn't go on waiting.
        var id = product?.Id ?? m_request?.ProductId ?? "";
        Logger.Log($"OnPurchaseFailed: FAIL. Product: '{id}', PurchaseFailureReason: {reason}, Details: {order.Details}");
        if (reason == PurchaseFailureReason.DuplicateTransaction) RecoverDuplicate(id);
        if (product is not null)
        {
            Analytics.SendFailed(Describe(product), reason);
            if (reason != PurchaseFailureReason.UserCancelled) ShowFailNotification(product);
        }
        FailPurchase(id, reason.ToString());
    }

    void Grant(StoreOrder order, StoreProduct product)
    {
        Logger.Log($"ProcessPurchase: PASS. Product: '{product.Id}'");
        // Describe reads m_placement, so this has to come before it is cleared below.
        Analytics.SendFinished(Describe(product), order);
        var isSubscription = product.Type == ProductType.Subscription;
        if (isSubscription) EventSubscriptionUpdated?.Invoke(product.Id);
        // A restore can bring several orders under one placement, and OnTransactionsRestored
        // clears it at the end. The placement of another product's purchase is left alone too.
        if (!m_placement.Contains("restore") && !IsBusyWithAnother(product.Id)) m_placement = "";

        // A subscription without a processor of its own is treated like any other product below.
        if (isSubscription && SubscriptionPurchaseProcessors.TryGetValue(product.Id, out var subscription)) subscription.ProcessSubscriptionPurchase(order.Subscription);
        else
        {
            PurchaseProcessors.GetValueOrDefault(product.Id)?.ProcessPurchase(product);
            // Relies on m_request still being set, so EndRequest must not run before Grant.
            if (m_request?.ProductId != product.Id) GiveUnclaimed(product);
        }

        // The ledger, the owned product and what GiveUnclaimed wrote down go into the one save
        // below.
        MarkTransactionGranted(order);
        if (product.Type == ProductType.NonConsumable) Purchases.Data.PurchasedNonConsumableProducts.Add(product.Id);
        Purchases.Save();
    }

    /// <summary>
    /// Who asks for a purchase gives what was bought. Nobody asked for this order: the game had ended before it came, or the store approved it late.
    /// </summary>
    protected virtual void GiveUnclaimed(StoreProduct product) { }

    void MarkTransactionGranted(StoreOrder order)
    {
        // An empty id in the ledger would make each later order without an id look as if it had
        // been granted.
        if (order.TransactionId == "")
        {
            Logger.LogWarning("MarkTransactionGranted: order has no transaction id, it is not added to the ledger.");
            return;
        }
        var ledger = Purchases.Data.GrantedTransactionIds;
        ledger.Add(order.TransactionId);
        // Drops the oldest beyond the limit: 129 entries lose 1, while 100 give -28, which Max
        // turns into 0.
        ledger.RemoveRange(0, Math.Max(ledger.Count - k_MaxGrantedTransactionIds, 0));
    }

    void FailPurchase(string productId, string reason)
    {
        var wasInProgress = m_purchaseInProgress;
        var request = EndRequest(productId);
        if (!m_purchaseInProgress) m_placement = "";
        Log.Try(() => request?.FailAction?.Invoke(productId, reason));
        EventPurchasesFail?.Invoke(productId, reason);
        // Sent only when this failure ended the purchase in progress, not when none was running or
        // another still is.
        if (wasInProgress && !m_purchaseInProgress) SignalBus.Fire<InAppPurchaseFinished>();
    }

    /// <summary>The request that an order of this product answers. An old order that the store delivers meanwhile answers none.</summary>
    Request? EndRequest(string productId)
    {
        // While A is being bought, an order of B returns null here, and the loading screen and the
        // state of A stay. With nothing in progress, B still hides the screen, but a deferred
        // request for A is kept.
        if (IsBusyWithAnother(productId)) return null;
        Presenter.HideLoadingScreen();
        m_purchaseInProgress = false;
        if (m_request is not { } request || request.ProductId != productId) return null;
        m_request = null;
        return request;
    }

    /// <summary>The store won't sell what it holds an unconfirmed order of.</summary>
    void RecoverDuplicate(string productId)
    {
        if (FindPending(productId) is { } order)
        {
            Logger.LogWarning($"DuplicateTransaction for '{productId}': order '{order.TransactionId}' is still unconfirmed, re-confirming it.");
            Retries.Enqueue(order);
        }
        else
        {
            Logger.LogWarning($"DuplicateTransaction for '{productId}': no order cached for this product, fetching purchases.");
            Store.FetchPurchases();
        }
    }

    void ShowFailNotification(StoreProduct product)
    {
        if (product.Type == ProductType.Subscription) Presenter.ShowSubscriptionFailNotification();
        else Presenter.ShowPurchaseFailNotification();
    }

    void Remember(StoreOrder order)
    {
        if (order.GetProduct() is { } product) m_ordersByProductId[product.Id] = order;
    }

    /// <summary>
    /// An order whose last seen state isn't pending gives null, so it is not confirmed once more.
    /// </summary>
    StoreOrder? FindPending(string productId) => m_ordersByProductId.GetValueOrDefault(productId) is { State: OrderState.Pending } order ? order : null;

    /// <summary>
    /// With A in progress this is true for B and false for A; with nothing in progress it is false
    /// for any id.
    /// </summary>
    bool IsBusyWithAnother(string productId) => m_purchaseInProgress && m_request?.ProductId != productId;

    /// <summary>
    /// Consumables and subscriptions don't count as owned, so a new transaction grants them again.
    /// </summary>
    bool IsOwned(StoreProduct product) => product.Type == ProductType.NonConsumable && Purchases.Data.PurchasedNonConsumableProducts.Contains(product.Id);
}
