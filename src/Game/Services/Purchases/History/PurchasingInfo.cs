using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>One purchase in the shop.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PurchasingInfo
{
    [MemoryPackOrder(0), JsonProperty("id")] public string PurchaseID { get; set; } = "";

    /// <summary>As the catalogue has it, whatever the store asked.</summary>
    [MemoryPackOrder(1), JsonProperty("price")] public float Price { get; set; }
    [HappenedAt, MemoryPackOrder(2), JsonProperty("date")] public StoredTimestamp TimestampPurchasing { get; set; }

    [MemoryPackIgnore, JsonIgnore] public DateTime Date => TimeExtensions.GetDateTimeFromTimestamp(TimestampPurchasing);
}
