using MemoryPack;

namespace Zarnock.Game.Board;

/// <summary>How a lock was opened.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BlockerUnlockData
{
    [MemoryPackOrder(0)] public int LockCount { get; set; }
    [MemoryPackOrder(1)] public int CellIndex { get; set; }

    /// <summary>How many moves had been made; −1 when that is unknown.</summary>
    [MemoryPackOrder(2)] public int Turn { get; set; }

    /// <summary>Whole seconds of the level.</summary>
    [MemoryPackOrder(3)] public string Time { get; set; } = "";
}
