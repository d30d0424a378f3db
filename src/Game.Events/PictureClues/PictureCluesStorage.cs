/*
 * Keeps the player's progress in the mode between sessions. PictureCluesStorage is the data that
 * MemoryPack writes, and PictureCluesStorageModel loads and saves it. Whoever changes Data calls
 * Save afterwards, as a change alone stays in memory.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.PictureClues;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PictureCluesStorage
{
    /// <summary>The level that is next, from 0.</summary>
    [MemoryPackOrder(0)] public int CurrentLevelIndex { get; set; }
    /// <summary>
    /// The order number stands for the member in a save: a new member takes an unused number, and
    /// numbers are neither swapped nor reused.
    /// </summary>
    [MemoryPackOrder(1)] public int AttemptsCount { get; set; }
    [MemoryPackOrder(2)] public Dictionary<string, PictureCluesStorageItem> LevelsSaves { get; set; } = [];
    [MemoryPackOrder(3)] public bool IsLevelInProgress { get; set; }
    /// <summary>
    /// Set once the step is sent, so that later starts do not send it again.
    /// </summary>
    [MemoryPackOrder(4)] public bool FirstLevelAnalyticsStartStepSent { get; set; }
    [MemoryPackOrder(5)] public bool FirstLevelAnalyticsCompleteStepSent { get; set; }

    /// <summary>The player was told how the mode is played.</summary>
    [MemoryPackOrder(6)] public bool IsTutorialCompleted { get; set; }

    /// <summary>The player was shown its button.</summary>
    [MemoryPackOrder(7)] public bool IsHandTutorialCompleted { get; set; }
    [MemoryPackOrder(8)] public int RevivesCount { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PictureCluesStorageItem;

[StoredAs("Zarnock.PictureClues.PictureCluesStorageModel")]
public sealed class PictureCluesStorageModel : BinaryDataModel<PictureCluesStorage>, IAutoBindDataModel, IAutoLoadDataModel;
