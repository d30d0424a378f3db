using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Services;

/// <summary>One way to pay for something, and how much of it that gets.</summary>
/// <param name="ReFill">As much as there is room for, whatever the count says.</param>
public sealed record PurchaseCostItemData(
    [property: JsonProperty("count")] int Count,
    [property: JsonProperty("cost_data")] CostData? CostData,
    [property: JsonProperty("re_fill")] bool ReFill = false)
{
    [JsonIgnore] public ECostType CostType => CostData?.CostType ?? ECostType.Free;
}

/// <summary>Something that popups sell.</summary>
public sealed class PurchaseItemData
{
    [JsonProperty("id")] public string Id { get; init; } = "";

    /// <summary>In the order of their buttons.</summary>
    [JsonProperty("cost_data")] public PurchaseCostItemData[] CostDataList { get; init; } = [];
}

/// <summary>What can be had in popups, and for what.</summary>
public sealed class RemotePurchaseModuleConfig : RemoteConfig
{
    static readonly PurchaseItemData s_default = new() { Id = "default", CostDataList = [new(1, new() { CostType = ECostType.Ad, Value = 1 })] };

    [RemoteJSONFieldGrowthbook("purchase_module_items_data", typeof(PurchaseItemData[]))] internal PurchaseItemData[] m_items = [];

    /// <summary>Never false: what is not listed costs one video a piece.</summary>
    public bool TryGetPurchaseData(string id, out PurchaseItemData data)
    {
        data = Array.Find(m_items, item => item.Id == id) ?? s_default;
        return true;
    }
}
