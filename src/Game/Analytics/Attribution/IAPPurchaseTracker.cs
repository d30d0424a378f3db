using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Analytics;

/// <summary>Tells the attribution of each new purchase.</summary>
sealed class IAPPurchaseTracker(InAppManager inAppManager, IAppsFlyerSdk sdk) : IInitializable, IDisposable
{
    public void Initialize() => inAppManager.EventPurchasesSuccess += OnPurchased;
    public void Dispose() => inAppManager.EventPurchasesSuccess -= OnPurchased;

    /// <summary>Whatever becomes of the report, the purchase must go on to its end.</summary>
    internal void OnPurchased(StoreOrder order, StoreProduct product, bool isRestored)
    {
        if (isRestored) return;
        MetaLogger.Get(LogCategories.Appsflyer).Log($"Logged transaction [{order.TransactionId}] ({product.Id}) to AppsFlyer");
        Engine.Log.Try(() => sdk.LogConsumableTransaction(order.TransactionId));
    }
}
