/*
 * Keeps the stored list of purchases up to date from two sides. Initialize listens for
 * ProductPurchasedSignal, which adds one entry, and for the flag PurchasingSynchronizeNeeded,
 * which has the whole list replaced by what the history service returns. Both paths change the
 * model, save it and then publish the full list through EventPurchasesUpdated. The installer at
 * the end binds UserPurchaseHistory as the service.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Writes down each purchase in the shop, and keeps the history in step with that of the remote service.</summary>
public sealed class PurchaseHistorySynchronizer(IUserPurchasingHistory history, UserPurchaseModel model, SignalBus signalBus) : IDisposable
{
    readonly CompositeDisposable m_subscriptions = [];
    IDisposable? m_subscription;

    /// <summary>Tells the whole history after each change.</summary>
    public ReactiveCommand<PurchasingInfo[]> EventPurchasesUpdated { get; } = new();

    public void Initialize()
    {
        // A second call would otherwise leave two listeners, and each purchase would be recorded
        // twice.
        Dispose();
        // A reactive property tells its current value on subscribing, so a flag that was saved as
        // true starts a fetch right here.
        m_subscription = model.Data.PurchasingSynchronizeNeeded.Where(static isNeeded => isNeeded).Subscribe(_ => SynchronizeHistory().Forget());
        signalBus.Listen<ProductPurchasedSignal>(m_subscriptions, OnProductPurchased);
    }

    public void Dispose()
    {
        m_subscription?.Dispose();
        // Cleared and not disposed: a disposed CompositeDisposable would at once dispose what a
        // later Initialize adds.
        m_subscriptions.Clear();
    }

    public async Task SynchronizeHistory()
    {
        model.PurchasesInSync.Value = false;
        // On null the list and the flag stay as they are, nothing is saved, and PurchasesInSync
        // remains false.
        if (await history.GetPurchases() is not { } purchases) return;
        (model.Data.PurchasingData, model.Data.PurchasingSynchronizeNeeded.Value) = ([.. purchases], false);
        model.Save();
        model.PurchasesInSync.Value = true;
        EventPurchasesUpdated.Execute(purchases);
    }

    void OnProductPurchased(ProductPurchasedSignal signal) => Record(signal.ProductData).Forget();

    async Task Record(InAppProductData product)
    {
        // The wait for the server's time comes before the list is read, so a list that a fetch has
        // replaced meanwhile is the one that gets the entry.
        var timestamp = model.Data.UseServerTime ? (await TimeUtils.GetServerTimeAsync()).ResultTimestamp : TimeExtensions.GetNowTimestamp();
        model.Data.PurchasingData.Add(new() { PurchaseID = product.Id, Price = product.DefaultPriceData.DefaultFloatPrice(), TimestampPurchasing = timestamp });
        model.Save();
        // A copy, so that listeners don't hold the list that the next purchase changes.
        PurchasingInfo[] purchases = [.. model.Data.PurchasingData];
        history.SetPurchases(purchases);
        EventPurchasesUpdated.Execute(purchases);
    }
}

public sealed class PurchaseHistoryInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindInterfaces<UserPurchaseHistory>();
        Container.Bind<UserPurchaseHistoryProvider>();
        Container.BindAll<PurchaseHistorySynchronizer>();
    }
}
