using MemoryPack;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>The chest that comes again, and whose reward follows what the player does while it is being filled.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AdaptiveChestStorage
{
    /// <summary>Empty between runs.</summary>
    [MemoryPackOrder(0)] public string CurrentEventId { get; set; } = "";

    [MemoryPackOrder(1)] public AdaptiveChestActivityData ActivityData { get; set; } = new();

    // These count in the present run.
    [MemoryPackOrder(2)] public int WatchRwHintCount { get; set; }
    [MemoryPackOrder(3)] public int WatchRwReviveCount { get; set; }
    [MemoryPackOrder(4)] public int WatchRwWinCount { get; set; }
    [MemoryPackOrder(5)] public int UsedHintsCount { get; set; }
}
