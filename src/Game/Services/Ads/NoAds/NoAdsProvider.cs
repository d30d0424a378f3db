using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Knows whether the player is rid of advertisements, and what they are offered if not. What they would watch a video for, they then have at once.</summary>
public sealed class NoAdsProvider(PurchasesDataModel purchases, NoAdsStorageModel storageModel, VipSubscriptionOfferStorageModel vipStorageModel,
    NoAdsRemoteConfig config, InAppShopConfig shopConfig, TimeController timeController)
{
    const int SecondsPerDay = 24 * 60 * 60;

    /// <summary>The offer has a popup; else its buttons go straight to the store.</summary>
    public bool IsEnabledPopups => Debug?.IsEnablePopups ?? config.RemoteData.IsEnabled;
    public bool IsEnabledReshow => Debug?.IsEnableReshow ?? config.RemoteData.IsReshowEnabled;
    public int ReshowLevelsCooldown => Debug?.ReshowLevelsCooldown ?? config.RemoteData.ReshowLevelsCooldown;

    /// <summary>What is offered is for good; else for <see cref="DisableAdsDays"/>.</summary>
    public bool IsInfinityNoAds => Debug?.IsInfinityNoAds ?? RemoteProduct.IsInfinity;
    public int DisableAdsDays => RemoteProduct.DisableAdsDays;

    /// <summary>The shop's own product is offered.</summary>
    internal bool IsShopProductOffered => !IsEnabledPopups && IsInfinityNoAds || RemoteProduct.AndroidId == "";

    NoAdsDebugStorage? Debug => storageModel.Data.NoAdsDebugStorage is { UseDebugValues: true } debug ? debug : null;
    NoAdsTimedRemoteData RemoteProduct => config.RemoteData.NoAdsSubscriptionData;

    public bool IsNoAds()
    {
        var now = timeController.GetCurrentTimestamp();
        return purchases.Data.NoAds || now < storageModel.Data.NoAdsEndTimestamp || vipStorageModel.Data.IsActive(now);
    }

    /// <summary>What others watch a video for costs nothing now.</summary>
    public bool HasFreeHelp => IsNoAds() && (Today != storageModel.Data.FreeHelpDay || storageModel.Data.FreeHelpCount < config.FreeHelpPerDay);

    int Today => (int)(timeController.GetCurrentTimestamp() / SecondsPerDay);

    public bool TrySpendFreeHelp()
    {
        if (!HasFreeHelp) return false;
        var storage = storageModel.Data;
        (storage.FreeHelpDay, storage.FreeHelpCount) = (Today, storage.FreeHelpDay == Today ? storage.FreeHelpCount + 1 : 1);
        storageModel.Save();
        return true;
    }

    public InAppProductData GetProduct() => IsShopProductOffered
        ? shopConfig.NoAdsProduct
        : RemoteProduct.ToShopProduct(shopConfig.NoAdsProduct.Id, IsInfinityNoAds ? ProductType.NonConsumable : ProductType.Consumable, shopConfig.NoAdsProduct.RewardData);

    public string GetProductId() => GetProduct().ProductInfo.AndroidId;

    /// <summary>"Forever" or "7 days", in the player's language.</summary>
    public string GetDurationText() => IsInfinityNoAds ? Terms.Translate("Forever") : Terms.Translate("N days", DisableAdsDays);
}
