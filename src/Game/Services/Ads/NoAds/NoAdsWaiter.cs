/*
 * Prepares the no-ads purchase in two steps: it restores a missing no-ads flag from the list of
 * purchased products, then registers a remotely named product with the store settings and a
 * processor for it.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Has the store offer the product that the remote settings name.</summary>
sealed class NoAdsWaiter(InAppManager inAppManager, InAppPurchaseConfig purchaseConfig, InAppShopConfig shopConfig, PurchasesDataModel purchases, NoAdsProvider noAdsProvider,
    CustomInAppNoAdsPurchaseProcessor foreverProcessor, TimedNoAdsPurchaseProcessor timedProcessor) : AbstractWaiter
{
    public override int Order => -32;

    public override Task<bool> Execute(CancellationToken token)
    {
        // The product is on the purchased list but the flag isn't set, so the flag is made good.
        if (!purchases.Data.NoAds && purchases.Data.PurchasedNonConsumableProducts.Contains(shopConfig.NoAdsProduct.ProductInfo.AndroidId))
        {
            purchases.KeepNoAds();
            ProjectDebug.SendCrashlytics("[NoAds] Fixed non-working no ads!");
        }
        if (!noAdsProvider.IsShopProductOffered)
        {
            var product = noAdsProvider.GetProduct().ProductInfo;
            purchaseConfig.AddProduct(product);
            // The processor must match what is sold: one for good, or one for a number of days.
            inAppManager.AddPurchaseProcessor(noAdsProvider.IsInfinityNoAds ? foreverProcessor : timedProcessor, product);
        }
        return Task.FromResult(true);
    }
}
