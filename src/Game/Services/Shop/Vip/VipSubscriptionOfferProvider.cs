using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Services;

/// <summary>Knows whether the player has a pass, or may be offered one.</summary>
public sealed class VipSubscriptionOfferProvider(VipSubscriptionOfferConfig config, VipSubscriptionOfferStorageModel storageModel, NoAdsProvider noAdsProvider,
    ILevelModeInfoProvider levelModeInfoProvider, LevelModeProvider levelModeProvider, TimeController timeController)
{
    public VipSubscriptionOfferRemoteData Settings => config.RemoteData;
    public int DaysDuration => Settings.DaysDuration;
    public string ProductId => Settings.ProductData?.AndroidId ?? "";
    public bool IsModuleEnabled => Settings.IsEnabled && ProductId != "";

    public bool IsModuleEnabledAndAvailable => IsModuleEnabled && NetworkExtension.CheckInternetConnection()
        && levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() >= Settings.LevelToAvailable;

    public bool IsSubscriptionActive => Storage.IsActive(timeController.GetCurrentTimestamp());

    /// <summary>The player can ask for it.</summary>
    public bool IsOnSale => IsModuleEnabledAndAvailable && !noAdsProvider.IsNoAds();

    /// <summary>It may come unasked.</summary>
    public bool CanShowOffer => IsOnSale && TimeExtensions.GetNowTimestamp() - Storage.LastShowedTimestamp >= Settings.ShowDelaySeconds;

    /// <summary>Once on each day of the pass, by UTC.</summary>
    public bool IsRewardAvailableForReceive => IsModuleEnabledAndAvailable && IsSubscriptionActive && Settings.RewardHintCount > 0
        && TimeExtensions.GetDifferenceInDays(Storage.LastReceiveRewardTimestamp, timeController.GetCurrentTimestamp()) > 0;

    VipSubscriptionOfferStorage Storage => storageModel.Data;

    public bool CanShowOnLevel(string levelId) => !IsSubscriptionActive
        && Settings.LevelModeSettings.Find(mode => mode.LevelMode == levelModeProvider.GetCurrentLevelMode())?.IncludedLevelsIdList.Contains(levelId) == true;

    /// <summary>To the store it is used up like any pack, and so can be bought again.</summary>
    public InAppProductData GetShopProduct() => (Settings.ProductData ?? new()).ToShopProduct(
        "iap_vip_subscription", ProductType.Consumable, InAppProductRewardData.Of(new RewardData { RewardType = RewardType.NoAds }));
}
