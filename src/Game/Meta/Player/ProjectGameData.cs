using MemoryPack;
using R3;
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ProjectGameData
{
    [MemoryPackOrder(0), MemoryPackAllowSerialize] public ReactiveProperty<bool> UseLightCoverOnPreviewBombs { get; set; } = new(false);
    [MemoryPackOrder(1), MemoryPackAllowSerialize] public ReactiveProperty<bool> UseLightCoverOnInactiveBombs { get; set; } = new(false);

    /// <summary>How many levels were lost without a revive since the count was last full.</summary>
    [MemoryPackOrder(2)] public int ReviveTimerShownCount { get; set; }

    /// <summary>When it was last full, by the device's clock.</summary>
    [HappenedAt(IsLocal = true), MemoryPackOrder(3)] public StoredTimestamp ReviveTimerDeclineTimestamp { get; set; }

    /// <summary>Belongs to the debug tools.</summary>
    [MemoryPackOrder(4)] public bool IsDebug { get; set; }
}
