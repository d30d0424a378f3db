using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>The offer to be rid of advertisements.</summary>
public interface INoAdsModule
{
    bool CanShowNoAdsWidgets { get; }
}

public sealed record NoAdsPurchasedSignal;

/// <summary>The offer was made: its buttons should see whether they belong on the screen.</summary>
public sealed record NoAdsNeedShowSignal;

/// <summary>Counts interstitials, each of which may be the occasion for the offer.</summary>
sealed class NoAdsModule(NoAdsShowProcessorFactory processorFactory, NoAdsStorageModel storageModel, IAdsAllowedChecker adsAllowedChecker,
    VipSubscriptionOfferProvider vipProvider, SignalBus signalBus) : INoAdsModule, IInitializable, ILateDisposable
{
    /// <summary>Where there is a pass, that is offered instead.</summary>
    public bool CanShowNoAdsWidgets => adsAllowedChecker.AreAdsAllowed && !vipProvider.IsModuleEnabled && Processor.CanShowWidgets();

    /// <summary>A player stays in one group until the next start.</summary>
    BaseNoAdsShowProcessor Processor => field ??= processorFactory.GetProcessor();

    public void Initialize() => signalBus.Subscribe<InterstitialShowedSignal>(OnInterstitialShowed);
    public void LateDispose() => signalBus.Unsubscribe<InterstitialShowedSignal>(OnInterstitialShowed);

    void OnInterstitialShowed(InterstitialShowedSignal signal)
    {
        storageModel.Data.InterstitialShowCount++;
        storageModel.Save();
        Processor.TryShowNoAds(signal.ShowPlacement);
    }
}

/// <summary>Gives days without advertisements, on top of those that are left.</summary>
sealed class TimedNoAdsPurchaseProcessor(NoAdsStorageModel storageModel, NoAdsProvider noAdsProvider, TimeController timeController, SignalBus signalBus) : IPurchaseProcessor
{
    public bool IsRestorable => false;

    public void ProcessPurchase(StoreProduct product)
    {
        var storage = storageModel.Data;
        storage.NoAdsEndTimestamp = Math.Max(storage.NoAdsEndTimestamp, timeController.GetCurrentTimestamp()) + noAdsProvider.DisableAdsDays * (int)TimeSpan.SecondsPerDay;
        storage.WasBought = true;
        storageModel.Save();
        signalBus.Fire<NoAdsPurchasedSignal>();
    }
}

/// <summary>Has the store offer the product that the remote settings name.</summary>
sealed class NoAdsWaiter(InAppManager inAppManager, InAppPurchaseConfig purchaseConfig, InAppShopConfig shopConfig, PurchasesDataModel purchases, NoAdsProvider noAdsProvider,
    CustomInAppNoAdsPurchaseProcessor foreverProcessor, TimedNoAdsPurchaseProcessor timedProcessor) : AbstractWaiter
{
    public override int Order => -32;

    public override Task<bool> Execute(CancellationToken token)
    {
        if (!purchases.Data.NoAds && purchases.Data.PurchasedNonConsumableProducts.Contains(shopConfig.NoAdsProduct.ProductInfo.AndroidId))
        {
            purchases.KeepNoAds();
            ProjectDebug.SendCrashlytics("[NoAds] Fixed non-working no ads!");
        }
        if (!noAdsProvider.IsShopProductOffered)
        {
            var product = noAdsProvider.GetProduct().ProductInfo;
            purchaseConfig.AddProduct(product);
            inAppManager.AddPurchaseProcessor(noAdsProvider.IsInfinityNoAds ? foreverProcessor : timedProcessor, product);
        }
        return Task.FromResult(true);
    }
}
