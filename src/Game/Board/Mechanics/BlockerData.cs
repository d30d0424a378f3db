using MemoryPack;

namespace Zarnock.Game.Board;

/// <summary>The lock of a cell, as it is saved.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BlockerData
{
    [MemoryPackOrder(0)] public int StartLockCount { get; set; }
    [MemoryPackOrder(1)] public int CurrentLockCount { get; set; }
    [MemoryPackOrder(2)] public List<int> UnlockIndexesList { get; set; } = [];

    [MemoryPackOnDeserialized]
    void OnDeserialized() => UnlockIndexesList ??= [];
}
