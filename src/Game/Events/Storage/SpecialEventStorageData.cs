using MemoryPack;

namespace Zarnock.Game.Events;

/// <summary>The pieces that are open in the pictures of an event, in the order in which they were opened.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SpecialEventStorageData
{
    [MemoryPackOrder(0)] public string EventId { get; set; } = "";
    [MemoryPackOrder(1)] public Dictionary<int, List<int>> UnlockedPuzzleDictionary { get; set; } = [];

    public void UnlockPuzzle(int pictureNumber, int puzzleNumber) => GetUnlockedPuzzlesList(pictureNumber).Add(puzzleNumber);

    public List<int> GetUnlockedPuzzlesList(int pictureNumber) =>
        UnlockedPuzzleDictionary.TryGetValue(pictureNumber, out var puzzles) ? puzzles : UnlockedPuzzleDictionary[pictureNumber] = [];

    public int GetAllUnlockedPuzzlesCount() => UnlockedPuzzleDictionary.Values.Sum(puzzles => puzzles.Count);
}
