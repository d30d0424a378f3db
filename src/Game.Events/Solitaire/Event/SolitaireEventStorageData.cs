using MemoryPack;
using R3;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>How far the player is in one book, as it is written.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SolitaireEventStorageData
{
    [MemoryPackOrder(0)] public string BundleId { get; set; } = "";
    [MemoryPackOrder(1)] public string EventId { get; set; } = "";
    [MemoryPackOrder(2)] public int CurrentLevelNumber => CurrentLevelIndex.Value + 1;
    [MemoryPackOrder(3)] public int AttemptsLevelIndex { get; set; }
    [MemoryPackOrder(4)] public int AttemptsCount { get; set; }
    [MemoryPackOrder(5)] public int ChapterNumber { get; set; } = 1;
    [MemoryPackOrder(6), MemoryPackAllowSerialize] public ReactiveProperty<int> CurrentLevelIndex { get; set; } = new();

    internal static SolitaireEventStorageData Of(ThematicsEventStorageData book) => new()
    {
        BundleId = book.BundleId, EventId = book.EventId, AttemptsLevelIndex = book.AttemptsLevelIndex, AttemptsCount = book.AttemptsCount,
        ChapterNumber = book.ChapterNumber, CurrentLevelIndex = book.CurrentLevelIndex,
    };

    internal ThematicsEventStorageData ToProgress() => new()
    {
        BundleId = BundleId, EventId = EventId, AttemptsLevelIndex = AttemptsLevelIndex, AttemptsCount = AttemptsCount,
        ChapterNumber = ChapterNumber, CurrentLevelIndex = CurrentLevelIndex,
    };
}
