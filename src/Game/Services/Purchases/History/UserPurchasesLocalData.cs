using MemoryPack;
using Newtonsoft.Json;
using R3;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>One purchase in the shop.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PurchasingInfo
{
    [MemoryPackOrder(0), JsonProperty("id")] public string PurchaseID { get; set; } = "";

    /// <summary>As the catalogue has it, whatever the store asked.</summary>
    [MemoryPackOrder(1), JsonProperty("price")] public float Price { get; set; }
    [HappenedAt, MemoryPackOrder(2), JsonProperty("date")] public int TimestampPurchasing { get; set; }

    [MemoryPackIgnore, JsonIgnore] public DateTime Date => TimeExtensions.GetDateTimeFromTimestamp(TimestampPurchasing);
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class UserPurchasesLocalData
{
    /// <summary>The device that the history belongs to.</summary>
    [MemoryPackOrder(0)] public string UserID { get; set; } = "";

    /// <summary>The oldest first.</summary>
    [MemoryPackOrder(1)] public List<PurchasingInfo> PurchasingData { get; set; } = [];
    [MemoryPackOrder(2), MemoryPackAllowSerialize] public ReactiveProperty<bool> PurchasingSynchronizeNeeded { get; set; } = new(false);
    [MemoryPackOrder(3)] public bool UseServerTime { get; set; } = true;
}

[StoredAs("Zarnock.Purchases.UserPurchaseModel")]
public sealed class UserPurchaseModel : BinaryDataModel<UserPurchasesLocalData>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>The remote service has answered the last fetch.</summary>
    public ReactiveProperty<bool> PurchasesInSync { get; } = new(false);
}
