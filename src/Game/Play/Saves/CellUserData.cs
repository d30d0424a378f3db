/*
 * Carries the state of one cell between the board and the store: BaseSaveController makes a new
 * one for each cell whenever it records the board. MemoryPack finds values by their order numbers,
 * so a number must keep its meaning.
 */
using MemoryPack;
using Zarnock.Game.Board;
using Zarnock.Game.Events;

namespace Zarnock.Game.Play;

/// <summary>One cell of a level in progress.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CellUserData
{
    [MemoryPackOrder(0)] public int Index { get; set; }

    /// <summary>What the cell shows; empty for nothing.</summary>
    [MemoryPackOrder(1)] public string Value { get; set; } = "";
    [MemoryPackOrder(2)] public bool IsCompleted { get; set; }
    [MemoryPackOrder(3)] public bool HasDynamicCipherBlocker { get; set; }
    [MemoryPackOrder(4)] public BlockerData? BlockerData { get; set; }
    [MemoryPackOrder(5)] public BombData? BombData { get; set; }
    [MemoryPackOrder(6)] public StickerStatusType StickerStatusType { get; set; }
    [MemoryPackOrder(7)] public EventCurrencyData? EventCurrencyData { get; set; }
    [MemoryPackOrder(8)] public bool HasFog { get; set; }

    /// <summary>
    /// LevelCorrectChecker reads the length of Value without a null check.
    /// </summary>
    [MemoryPackOnDeserialized]
    void OnDeserialized() => Value ??= "";
}
