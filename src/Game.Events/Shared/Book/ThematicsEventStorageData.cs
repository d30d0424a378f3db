/*
 * Holds how far the player is in one book during one run. ThematicsEventStorage keeps one under
 * each book's name and starts it over when the event id changes. MemoryPack tells the members
 * apart by their order numbers, so a number in use must keep its member.
 */
using MemoryPack;
using Newtonsoft.Json;
using R3;

namespace Zarnock.Game.Events.Shared;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ThematicsEventStorageData
{
    [MemoryPackOrder(0)] public string BundleId { get; set; } = "";

    /// <summary>The run to which all this belongs.</summary>
    [MemoryPackOrder(1)] public string EventId { get; set; } = "";

    [MemoryPackOrder(2)] public int AttemptsLevelIndex { get; set; }
    [MemoryPackOrder(3)] public int AttemptsCount { get; set; }
    /// <summary>
    /// Counts from 1, while the level index counts from 0.
    /// </summary>
    [MemoryPackOrder(4)] public int ChapterNumber { get; set; } = 1;
    [MemoryPackOrder(5), MemoryPackAllowSerialize] public ReactiveProperty<int> CurrentLevelIndex { get; set; } = new();

    /// <summary>The player has had no other book.</summary>
    [MemoryPackOrder(6)] public bool IsFirstEvent { get; set; }

    [MemoryPackOrder(7)] public int RevivesCount { get; set; }

    [MemoryPackIgnore, JsonIgnore] public int CurrentLevelNumber => CurrentLevelIndex.Value + 1;
}
