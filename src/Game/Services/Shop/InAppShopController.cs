using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Services;

/// <summary>Sells the products of the catalogue, and hands out the free one.</summary>
public sealed class InAppShopController(InAppShopStorageModel storageModel, InAppManager inAppManager, InAppShopProvider shopProvider,
    InAppShopRewardApplyService rewardApplyService, GetItemAnalyticsService getItemAnalytics, SignalBus signalBus, GameTime time)
{
    /// <summary>The free product was taken.</summary>
    public event Action? OnFreeRewardAvailableChanged;

    public int FreeProductMinutesCooldown => shopProvider.GetFreeProductCooldownMinutes();

    InAppShopStorage Storage => storageModel.Data;

    /// <summary>What analytics are told of why the player wants something; null when nobody knows.</summary>
    public static Dictionary<string, object?>? DescribeRequest(string requestPlacement) =>
        string.IsNullOrWhiteSpace(requestPlacement) ? null : new() { ["type"] = requestPlacement };

    public InAppProductData? GetProduct(string productId) => shopProvider.GetProductById(productId);

    public InAppProductData GetFreeProduct() => shopProvider.GetFreeProductData();

    /// <summary>Counts down to the next free product.</summary>
    public InAppCooldownTimer CreateFreeProductTimer() => new(FreeProductMinutesCooldown, Storage.GetAdRewardedClaimDate(GetFreeProduct().Id));

    /// <summary>The free product can be taken now.</summary>
    public bool HasAdProductAvailableNotify() => CreateFreeProductTimer().TimeLeft <= TimeSpan.Zero;

    /// <summary>Ends once the store has been asked. Whether a free product is due is for the caller to know.</summary>
    /// <param name="callback">Is told whether the player has the product; never while buying is switched off.</param>
    /// <param name="applyRewardImmediate">False when the caller gives the rewards, to show them.</param>
    public Task PurchaseProduct(InAppProductData product, string placement, Action<bool>? callback, bool applyRewardImmediate = true,
        Dictionary<string, object?>? additionalParameters = null)
    {
        if (product.IsFree) Claim(product, placement, callback, applyRewardImmediate);
        if (product.IsFree || !inAppManager.IsActive) return Task.CompletedTask;

        signalBus.Fire(new InAppPurchaseStatusChangedSignal(true));
        return inAppManager.TryPurchaseProduct(product.ProductInfo.AndroidId, placement, _ => OnPaid(), (_, _) => End(false), additionalParameters);

        void OnPaid()
        {
            (Storage.AnyProductPurchased, Storage.LastPurchaseDateTime) = (true, time.UtcNow);
            if (applyRewardImmediate) ApplyRewards(product);
            storageModel.Save();
            signalBus.Fire(new ProductPurchasedSignal(product, placement));
            SendGetItem(product, placement);
            End(true);
        }

        void End(bool isBought)
        {
            signalBus.Fire(new InAppPurchaseStatusChangedSignal(false));
            callback?.Invoke(isBought);
        }
    }

    void Claim(InAppProductData product, string placement, Action<bool>? callback, bool applyRewardImmediate)
    {
        Storage.SetClaimAdDate(product.Id);
        storageModel.Save();
        if (applyRewardImmediate) ApplyRewards(product);
        SendGetItem(product, placement);
        callback?.Invoke(true);
        OnFreeRewardAvailableChanged?.Invoke();
    }

    void ApplyRewards(InAppProductData product)
    {
        foreach (var reward in product.GetRewards())
        {
            if (!product.IsFree && !Storage.PurchasedProducts.Contains(reward.RewardType)) Storage.PurchasedProducts.Add(reward.RewardType);
            rewardApplyService.ApplyReward(reward);
        }
    }

    /// <summary>A product is known by its first reward.</summary>
    void SendGetItem(InAppProductData product, string placement)
    {
        if (product.GetRewards() is not [var reward, ..]) return;
        if (reward.RewardType is not (RewardType.SkipIt or RewardType.Hint))
        {
            if (!product.IsFree) Log.Warning($"Reward Type {reward.RewardType} not supported in analytics event");
            return;
        }
        var (type, id) = reward.RewardType == RewardType.SkipIt ? ("skipit", "skipit") : ("hint", "hint_letter");
        if (product.IsFree) getItemAnalytics.SendGetItemAnalyticsEvent(type, id, "free", 1, placement, "");
        else getItemAnalytics.SendGetItemAnalyticsEvent(type, id, "iap", reward.Value, placement, product.ProductInfo.AndroidId);
    }
}
