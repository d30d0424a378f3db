/*
 * Keeps what the player has bought or claimed in the shop, as binary data that tolerates versions.
 * The helpers of InAppShopStorage change memory only, so whoever calls them has to save through
 * InAppShopStorageModel. AddPurchasedProductId is the exception, as it saves by itself.
 */
using MemoryPack;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class InAppShopStorage
{
    /// <summary>When each free product was last taken, by the player's own clock.</summary>
    [HappenedAt, MemoryPackOrder(0)] public Dictionary<string, DateTime> AdRewardedProductsClaimDate { get; set; } = [];

    /// <summary>UTC.</summary>
    [HappenedAt, MemoryPackOrder(1)] public DateTime LastPurchaseDateTime { get; set; }
    /// <summary>
    /// The order numbers tell the members apart in stored data. A new member needs an unused
    /// number, and changing or reusing one would make older saves be read wrongly.
    /// </summary>
    [MemoryPackOrder(2)] public bool AnyProductPurchased { get; set; }
    [MemoryPackOrder(3)] public List<RewardType> PurchasedProducts { get; set; } = [];

    /// <summary>The store's ids.</summary>
    [MemoryPackOrder(4)] public List<string> PurchasedProductsIds { get; set; } = [];
    [MemoryPackOrder(5)] public List<InAppRewardedProductStorageData> PurchasedFreeProductsList { get; set; } = [];
    [MemoryPackOrder(6)] public InAppRewardedProductStorageData? FreeRewardedProduct { get; set; }

    /// <summary>
    /// Claims are stamped with local time while LastPurchaseDateTime is UTC, so the two can't be
    /// subtracted from each other without converting.
    /// </summary>
    static DateTime LocalNow => GameHost.Current.Time.LocalNow;

    /// <summary>
    /// Either sign is enough, the flag or one entry in the list of reward types. The list of store
    /// ids is not asked.
    /// </summary>
    public bool IsAnyProductPurchased() => AnyProductPurchased || PurchasedProducts.Count > 0;

    /// <summary>The earliest of all dates for one that was never taken.</summary>
    public DateTime GetAdRewardedClaimDate(string productId) => AdRewardedProductsClaimDate.GetValueOrDefault(productId);

    public void SetClaimAdDate(string productId) => AdRewardedProductsClaimDate[productId] = LocalNow;

    public InAppRewardedProductStorageData? GetFreeProduct(string productId) => PurchasedFreeProductsList.Find(data => data.ProductId == productId);

    public void AddClaimedAdProductData(string productId, DateTime claimDate)
    {
        // One entry is kept for each product added here: a missing one is created and listed
        // first, and the date is then set through the same reference, so a second claim only moves
        // the date.
        if (GetFreeProduct(productId) is not { } data) PurchasedFreeProductsList.Add(data = new() { ProductId = productId });
        data.PurchaseTime = claimDate;
    }

    public void RemoveClaimedAdProductData(string productId) => PurchasedFreeProductsList.RemoveAll(data => data.ProductId == productId);

    /// <summary>
    /// There is a single slot, so a claim of another product replaces the one before.
    /// </summary>
    public void SetClaimFreeDate(string productId) => FreeRewardedProduct = new() { ProductId = productId, PurchaseTime = LocalNow };

    public void RemoveClaimedFreeProductData(string productId)
    {
        // The slot is emptied only by the product that holds it; another id leaves it as it is.
        if (FreeRewardedProduct?.ProductId == productId) FreeRewardedProduct = null;
    }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class InAppRewardedProductStorageData
{
    [MemoryPackOrder(0)] public string ProductId { get; set; } = "";
    [HappenedAt, MemoryPackOrder(1)] public DateTime PurchaseTime { get; set; }
}

[StoredAs("Zarnock.Shop.InAppShopStorageModel")]
public sealed class InAppShopStorageModel : BinaryDataModel<InAppShopStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public void AddPurchasedProductId(string storeId)
    {
        // A known id returns before the save, so a repeated report of the same purchase writes
        // nothing.
        if (Data.PurchasedProductsIds.Contains(storeId)) return;
        Data.PurchasedProductsIds.Add(storeId);
        Save();
    }
}
