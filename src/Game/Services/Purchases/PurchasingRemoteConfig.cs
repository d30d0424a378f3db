/*
 * Describes shop packs read as JSON from the purchasing_data setting, each with its rewards, store
 * ids and default price. The list is empty until a value arrives.
 */
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Services;

/// <summary>Packs that can be described from outside.</summary>
public sealed class PurchasingRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("purchasing_data", typeof(PurchaseItemData[]))] public PurchaseItemData[] PurchasingData = [];

    public sealed class PurchaseItemData
    {
        /// <summary>
        /// A member missing from the JSON keeps its default here instead of becoming null.
        /// </summary>
        public string ItemId { get; init; } = "id";
        public string ItemTitle { get; init; } = "title";
        public RewardData[] RewardData { get; init; } = [];
        public ProductInfo ProductInfo { get; init; } = new();
        public InAppProductDefaultPriceData PriceData { get; init; } = new();
    }
}
