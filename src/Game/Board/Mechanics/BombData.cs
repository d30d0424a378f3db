using MemoryPack;

namespace Zarnock.Game.Board;

/// <summary>The bomb of a cell, as it is saved.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BombData
{
    [MemoryPackOrder(0)] public int DefaultMovesCount { get; set; }
    [MemoryPackOrder(1)] public int CurrentMovesCount { get; set; }

    /// <summary>From how many moves left the bomb warns.</summary>
    [MemoryPackOrder(2)] public int AlertCounterValue { get; set; }

    /// <summary>Its turn among the level's bombs.</summary>
    [MemoryPackOrder(3)] public int OrdinalIndex { get; set; }

    /// <summary>Where its letter stands in the text, spaces included.</summary>
    [MemoryPackOrder(4)] public int SymbolIndex { get; set; }

    /// <summary>How many moves a hidden bomb still waits before it shows itself.</summary>
    [MemoryPackOrder(5)] public int MovesToShowPreview { get; set; }
    [MemoryPackOrder(6)] public bool ForceSkipDelay { get; set; }
    [MemoryPackOrder(7)] public BombState BombState { get; set; }

    public BombData Copy() => (BombData)MemberwiseClone();
}
