using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The books whose levels are bought, and what the player has to buy them with. Times are seconds since 1970.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ThematicForCurrencyEventStorage : ThematicsEventStorage
{
    [MemoryPackOrder(5)] public int CurrencyCount { get; set; }
    [HappenedAt(IsByGameClock = true), MemoryPackOrder(6)] public StoredTimestamp FreeRewardClaimDateTimestamp { get; set; }

    /// <summary>The prices and gifts of the event that runs.</summary>
    [MemoryPackOrder(7)] public string? CustomDataJson { get; set; }

    [MemoryPackOrder(8)] public bool IsWelcomePackShown { get; set; }

    /// <summary>What was taken from the cells of levels that are not won yet, by their ids.</summary>
    [MemoryPackOrder(9)] public Dictionary<string, int>? ClaimedCurrencyAtLevels { get; set; }

    [HappenedAt(IsLocal = true), MemoryPackOrder(10)] public StoredTimestamp OfferAutoShownDateTimestamp { get; set; }
    [MemoryPackOrder(11)] public int OfferPurchasingCount { get; set; }

    /// <summary>The version of the run from which the prices were taken.</summary>
    [MemoryPackOrder(12)] public string? ConfigVersion { get; set; }

    [MemoryPackOrder(13)] public int LastPurchasedLevelNumber { get; set; }
}
