using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Offers;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ImpulsiveRewardedStorage
{
    [MemoryPackOrder(0)] public int CurrentShowedInDay { get; set; }
    [MemoryPackOrder(1)] public Dictionary<string, int> CurrentShowedInLevel { get; set; } = [];
    /// <summary>The player's own day on which the last offer was made.</summary>
    [MemoryPackOrder(2)] public StoredTimestamp LastUsedDayTimestamp { get; set; } = -1;
    // Seconds that are left.
    [MemoryPackOrder(3)] public float LastShowCooldown { get; set; }
    [MemoryPackOrder(4)] public float LastActivatedCooldown { get; set; }
    /// <summary>What is in effect, by the ids of levels.</summary>
    [MemoryPackOrder(5)] public Dictionary<string, List<EImpulsiveRewardedBonusType>> ActiveBonusesDictionary { get; set; } = [];
    /// <summary>A level is lost, and keeps its bonuses only if it is revived.</summary>
    [MemoryPackOrder(6)] public bool NeedClearActiveBonuses { get; set; }
    [MemoryPackOrder(7)] public string NeedClearActiveBonusesLevelId { get; set; } = "";
}
