/*
 * Sells the products of two catalogues, the shop's and that of the products config, through the
 * purchase flow of the base class. TryPurchaseProduct wraps the caller's failure callback, so that
 * the player sees a popup first. DefinePurchaseProcessors fills the config and then hands out
 * processors, and since a product keeps its first one, the order of those calls decides who serves
 * a product that is in several lists. A paid order that answers no request ends in GiveUnclaimed,
 * which keeps its rewards as gifts or writes down the product's id.
 */
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public interface IInAppDebug
{
    void ResetAllNonConsumableProducts();
}

/// <summary>Sells the products of the game's catalogues, and tells the player when nothing came of a purchase.</summary>
public sealed class CustomInAppManager(InAppShopProvider shopProvider, InAppProductsConfig productsConfig, UIManager uiManager, RewardModuleController gifts)
    : InAppManager, IInAppDebug
{
    public override Task TryPurchaseProduct(string productId, string placement, Action<StoreProduct>? successAction = null,
        Action<string, string>? failAction = null, Dictionary<string, object?>? analyticsParams = null)
    {
        // OnFailed takes the place of failAction and calls it itself, so the caller still hears of
        // a failure, after the popup is shown.
        return base.TryPurchaseProduct(productId, placement, successAction, OnFailed, analyticsParams);

        void OnFailed(string id, string reason)
        {
            Logger.LogWarning($"[InAppShopController] Purchase failed start: ProductId ({id}),({reason})");
            // Two refusals have a text of their own. Any other reason, such as a purchase in
            // progress or a failure that the store reports, gets the general one.
            var message = Terms.Translate(reason switch { NoInternet => "No internet connection", OutOfStock => "store.more_tomorrow", _ => "Purchase fail!" });
            uiManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = message });
            failAction?.Invoke(id, reason);
        }
    }

    /// <summary>A product keeps the first processor that it is given.</summary>
    public override void AddPurchaseProcessor(IPurchaseProcessor processor, params IEnumerable<ProductInfo> products) =>
        base.AddPurchaseProcessor(processor, products.Where(product => !PurchaseProcessors.ContainsKey(product.AndroidId)));

    /// <summary>Nothing: no store takes back what it has sold.</summary>
    public void ResetAllNonConsumableProducts() { }

    /// <summary>Advertisements have ended already, where that was bought too.</summary>
    protected override void GiveUnclaimed(StoreProduct product)
    {
        // The shop is searched first, so a product that is in both catalogues is given as rewards
        // and its id isn't written down. Saving is left to Grant, which calls this before
        // Purchases.Save.
        if (shopProvider.GetProductsForSale().FirstOrDefault(data => data.ProductInfo.AndroidId == product.Id) is { } sold)
            gifts.Keep(sold.GetRewards().Where(reward => reward.RewardType != RewardType.NoAds));
        else if (Array.Exists(productsConfig.Data, data => data.ProductInfo.AndroidId == product.Id)) Purchases.Data.UnclaimedProducts.Add(product.Id);
    }

    protected override void DefinePurchaseProcessors()
    {
        var shopProducts = shopProvider.GetProductsForSale().Select(product => product.ProductInfo).ToList();
        // Has to come before the processors are added, as Config.Products is read below, and
        // before the store connects, as OnStoreConnected builds its request from Config.
        foreach (var product in shopProducts.Concat(productsConfig.Data.Select(data => data.ProductInfo))) Config.AddProduct(product);

        // From the narrowest list to the widest. A lasting product that is also in shopProducts
        // keeps this processor, and ProductPurchaseProcessor gets just the ids that are left over.
        AddPurchaseProcessor(Container.Resolve<CustomNonConsumablePurchaseProcessor>(), shopProvider.GetNonConsumableProducts());
        AddPurchaseProcessor(Container.Resolve<CustomInAppNoAdsPurchaseProcessor>(), Config.NoAdsProductInfo, shopProvider.GetNoAdsProductData().ProductInfo);
        AddPurchaseProcessor(Container.Resolve<CustomInAppProductPurchaseProcessor>(), shopProducts);
        AddPurchaseProcessor(Container.Resolve<ProductPurchaseProcessor>(), Config.Products);
        AddSubscriptionPurchaseProcessor(Container.Resolve<SubscriptionProcessor>(), Config.SubscriptionProductInfo);
    }
}
