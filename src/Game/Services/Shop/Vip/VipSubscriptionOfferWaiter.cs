/*
 * Adds the pass to the store's products and registers the processor for its purchase, both with
 * the same product info. It asks only whether the module is enabled, since connection and won
 * levels can still change later, and it answers true even when there is nothing to add.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Has the store offer the pass.</summary>
sealed class VipSubscriptionOfferWaiter(VipSubscriptionOfferProvider provider, VipSubscriptionPurchaseProcessor processor, InAppPurchaseConfig purchaseConfig,
    InAppManager inAppManager)
    : AbstractWaiter
{
    public override int Order => -31;

    public override Task<bool> Execute(CancellationToken token)
    {
        if (provider.IsModuleEnabled)
        {
            var product = provider.GetShopProduct();
            purchaseConfig.AddProduct(product.ProductInfo);
            inAppManager.AddPurchaseProcessor(processor, product.ProductInfo);
        }
        return Task.FromResult(true);
    }
}
