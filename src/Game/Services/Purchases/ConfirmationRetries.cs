/*
 * Calls ConfirmPurchase again for the orders given to Enqueue, in rounds that each wait three
 * seconds and then for a connection. A single loop serves the whole queue and ends once a round
 * leaves it empty. Orders leave the queue before they are retried, so one that fails again must
 * come back through Enqueue, and one that is done goes to Settle, which also forgets its attempts.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Confirms again what the store would not have confirmed. What it gives up on, the store delivers at the next start.</summary>
sealed class ConfirmationRetries(IStoreController store, CancellationToken token)
{
    const int k_ConfirmRetryDelayMilliseconds = 3000, k_MaxConfirmAttempts = 10;

    // Both by transaction.
    readonly Dictionary<string, StoreOrder> m_unconfirmedOrders = [];
    readonly Dictionary<string, int> m_confirmAttempts = [];
    Task m_retrying = Task.CompletedTask;

    static CategoryLogger Logger => MetaLogger.Get(LogCategories.Iap);

    public void Enqueue(StoreOrder order)
    {
        if (order.TransactionId == "")
        {
            Logger.LogWarning("EnqueueForConfirmRetry: order has no transaction id, it cannot be retried.");
            return;
        }
        m_unconfirmedOrders[order.TransactionId] = order;
        // A loop that still runs finds the new order in its next round, so only a finished one is
        // started again.
        if (m_retrying.IsCompleted) (m_retrying = RetryConfirmationsAsync()).Forget();
    }

    public void Settle(StoreOrder order)
    {
        m_unconfirmedOrders.Remove(order.TransactionId);
        m_confirmAttempts.Remove(order.TransactionId);
    }

    async Task RetryConfirmationsAsync()
    {
        while (m_unconfirmedOrders.Count > 0)
        {
            await Wait.Seconds(k_ConfirmRetryDelayMilliseconds / 1000d, token);
            await NetworkExtension.AwaitInternetConnectionAsync(token);
            // Copied and cleared before the retries, so that an order queued during them stays for
            // the next round and does not disturb this one.
            var orders = m_unconfirmedOrders.Values.ToList();
            m_unconfirmedOrders.Clear();
            orders.ForEach(RetryConfirmation);
        }
    }

    void RetryConfirmation(StoreOrder order)
    {
        // The count outlives the queue entry. Attempts 1 to 10 reach the store; the next makes 11,
        // so the order is dropped and its count cleared.
        var attempts = m_confirmAttempts.GetValueOrDefault(order.TransactionId) + 1;
        if (attempts > k_MaxConfirmAttempts)
        {
            Logger.LogWarning($"ConfirmPurchase for transaction '{order.TransactionId}' failed {k_MaxConfirmAttempts} times, giving up until the next launch.");
            m_confirmAttempts.Remove(order.TransactionId);
            return;
        }
        m_confirmAttempts[order.TransactionId] = attempts;
        Logger.Log($"Retrying ConfirmPurchase for transaction '{order.TransactionId}', attempt {attempts}/{k_MaxConfirmAttempts}.");
        store.ConfirmPurchase(order);
    }
}
