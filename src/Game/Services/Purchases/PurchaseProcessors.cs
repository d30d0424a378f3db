/*
 * Applies the lasting effects of paid orders, with one processor for each kind of product. Those
 * that end advertisements go through NoAdsProcessor.Grant, which writes PurchasesDataModel and
 * then fires NoAdsPurchasedSignal. Subscriptions have an interface of their own because they
 * depend on the SubscriptionInfo of the store instead of the product. Shop processors also record
 * the product id in InAppShopStorageModel where the shop has to remember it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Services;

/// <summary>Turns a paid order into what the player keeps of it.</summary>
public interface IPurchaseProcessor
{
    bool IsRestorable { get; }

    /// <summary>As analytics are told.</summary>
    double Quantity => 1;

    void ProcessPurchase(StoreProduct product);
}

public interface ISubscriptionPurchaseProcessor
{
    void ProcessSubscriptionPurchase(SubscriptionInfo? subscriptionInfo);
}

/// <summary>For products whose rewards are given by whoever asked for the purchase.</summary>
public sealed class ProductPurchaseProcessor : IPurchaseProcessor
{
    public bool IsRestorable => false;

    /// <summary>
    /// Empty on purpose: giving the reward here as well would give it twice.
    /// </summary>
    public void ProcessPurchase(StoreProduct product) { }
}

public sealed class NoAdsProcessor(PurchasesDataModel purchases, SignalBus signalBus) : IPurchaseProcessor, INoAdsProcessor
{
    public bool IsRestorable => true;
    public bool NoAds => purchases.Data.NoAds;

    public void ProcessPurchase(StoreProduct product) => Grant();

    public void Grant()
    {
        // KeepNoAds returns early once advertisements are off, but the signal is fired on each
        // call, so its listeners must bear repeats. It is stored first, so they read the new
        // state.
        purchases.KeepNoAds();
        signalBus.Fire<NoAdsPurchasedSignal>();
    }
}

public sealed class SubscriptionProcessor(PurchasesDataModel purchases, NoAdsProcessor noAdsProcessor, SignalBus signalBus) : ISubscriptionPurchaseProcessor
{
    public void ProcessSubscriptionPurchase(SubscriptionInfo? subscriptionInfo)
    {
        var logger = MetaLogger.Get(LogCategories.Iap);
        // Without an answer from the store the last known state stays as it is.
        if (subscriptionInfo is null)
        {
            logger.LogError("InAppManager -> ProcessSubscriptionPurchase -> subscriptionInfo is NULL!");
            return;
        }
        logger.Log($"InAppManager -> isSubscribed = {subscriptionInfo.IsSubscribed}");
        logger.Log($"InAppManager -> productid = {subscriptionInfo.ProductId}");
        purchases.Data.HasSubscription = subscriptionInfo.IsSubscribed;
        purchases.Save();
        // An ended subscription sets HasSubscription to false but leaves NoAds alone, because
        // Grant only ever switches advertisements off.
        if (subscriptionInfo.IsSubscribed) noAdsProcessor.Grant();
        signalBus.TryFire<SubscriptionUpdateSignal>();
    }

    public sealed record SubscriptionUpdateSignal;
}

public sealed class CustomInAppProductPurchaseProcessor(InAppShopStorageModel shopStorage) : IPurchaseProcessor
{
    public bool IsRestorable => false;

    public void ProcessPurchase(StoreProduct product) => shopStorage.AddPurchasedProductId(product.Id);
}

public sealed class CustomInAppNoAdsPurchaseProcessor(NoAdsProcessor noAdsProcessor, InAppShopStorageModel shopStorage, NoAdsStorageModel noAdsStorage)
    : IPurchaseProcessor
{
    public bool IsRestorable => true;

    public void ProcessPurchase(StoreProduct product)
    {
        // The signal is fired before the product id and WasBought are stored, so a listener must
        // not count on finding them already there.
        noAdsProcessor.Grant();
        shopStorage.AddPurchasedProductId(product.Id);
        noAdsStorage.Data.WasBought = true;
        noAdsStorage.Save();
    }
}

/// <summary>For packs of the shop that are bought once. Only the end of advertisements comes back with them after a new installation.</summary>
public sealed class CustomNonConsumablePurchaseProcessor(InAppShopProvider shopProvider, NoAdsProcessor noAdsProcessor) : IPurchaseProcessor
{
    public bool IsRestorable => true;

    public void ProcessPurchase(StoreProduct product)
    {
        // Matches by Android id, the one ProductInfo.ProductId hands out as well. A pack that is
        // no longer in the shop gives null, which is not true, so nothing is granted. Other
        // rewards of the pack are not given here.
        if (shopProvider.GetAllShopProducts().Find(data => data.ProductInfo.AndroidId == product.Id)?.Gives(RewardType.NoAds) == true) noAdsProcessor.Grant();
    }
}
