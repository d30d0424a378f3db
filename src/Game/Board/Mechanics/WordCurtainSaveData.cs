using MemoryPack;

namespace Zarnock.Game.Board;

/// <summary>A curtain of numbers over a word, as it is saved.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WordCurtainSaveData
{
    /// <summary>The word's place among the board's words.</summary>
    [MemoryPackOrder(0)] public int Index { get; set; }

    /// <summary>Which of the numbers are open, by their places in the list of numbers.</summary>
    [MemoryPackOrder(1)] public List<int> CompletedIndexesList { get; set; } = [];

    [MemoryPackOrder(2)] public List<int> SymbolIndexesList { get; set; } = [];

    [MemoryPackOnDeserialized]
    void OnDeserialized()
    {
        CompletedIndexesList ??= [];
        SymbolIndexesList ??= [];
    }
}
