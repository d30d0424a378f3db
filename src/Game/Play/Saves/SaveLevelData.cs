using MemoryPack;
using Zarnock.Game.Board;

namespace Zarnock.Game.Play;

/// <summary>A level in progress, so that the player finds it again as it was left.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SaveLevelData
{
    [MemoryPackConstructor]
    public SaveLevelData() { }

    public SaveLevelData(string levelId) => LevelID = levelId;

    [MemoryPackOrder(0)] public string LevelID { get; set; } = "";

    /// <summary>All cells, in the order of the board.</summary>
    [MemoryPackOrder(1)] public List<CellUserData> OriginalText { get; set; } = [];

    /// <summary>From 0 to 1, over all stages.</summary>
    [MemoryPackOrder(2)] public float Progress { get; set; }

    /// <summary>−1 for none.</summary>
    [MemoryPackOrder(3)] public int SelectedCellId { get; set; } = -1;

    /// <summary>The words that are still blocked, by their places on the board.</summary>
    [MemoryPackOrder(4)] public List<int> WordBlockers { get; set; } = [];

    /// <summary>The level's end is still to be shown where the level is listed.</summary>
    [MemoryPackOrder(5)] public bool NeedCompletedAnimation { get; set; }

    /// <summary>How many hidden letters were found.</summary>
    [MemoryPackOrder(6)] public int CompleteCellsCount { get; set; }

    /// <summary>The mistakes that count now; a revive takes some back.</summary>
    [MemoryPackOrder(7)] public int FieldCounterUsedCount { get; set; }
    [MemoryPackOrder(8)] public int MovesCount { get; set; }
    [MemoryPackOrder(9)] public int AllMistakesCount { get; set; }

    /// <summary>How many letters are solved wherever they stand.</summary>
    [MemoryPackOrder(10)] public int UniqueLetterCompletedCount { get; set; }
    [MemoryPackOrder(11)] public int UsedHints { get; set; }
    [MemoryPackOrder(12)] public int UsedRevives { get; set; }

    /// <summary>The start of the level was told.</summary>
    [MemoryPackOrder(13)] public bool LevelStarted { get; set; }
    [MemoryPackOrder(14)] public int CurrentSublevelIndex { get; set; }
    [MemoryPackOrder(15)] public int MaxSublevelCount { get; set; } = 1;
    [MemoryPackOrder(16)] public SolitaireDeckStorageData SolitaireDeckStorage { get; set; } = new();
    [MemoryPackOrder(17)] public int UsedMoves { get; set; }
    [MemoryPackOrder(18)] public float CurrentStageProgress { get; set; }

    /// <summary>The mask of the level for which this was saved: the level may have another one by now.</summary>
    [MemoryPackOrder(19)] public string LevelTextEncrypted { get; set; } = "";

    /// <summary>The tags of that level, as JSON.</summary>
    [MemoryPackOrder(20)] public string TagsText { get; set; } = "";

    /// <summary>Null until the board was saved once.</summary>
    [MemoryPackOrder(21)] public List<WordCurtainSaveData>? WordCurtainSaveDataList { get; set; }

    /// <summary>It is lost, and the player has not said yet whether it goes on.</summary>
    [MemoryPackOrder(22)] public bool IsUndecided { get; set; }

    /// <summary>The cells that a hint or rockets are still to open, one after another. The player has paid for them.</summary>
    [MemoryPackOrder(23)] public List<int> PromisedCells { get; set; } = [];

    [MemoryPackIgnore] public bool IsCompleted => Progress >= 1;
    [MemoryPackIgnore] public bool HasData => OriginalText.Count > 0;

    /// <param name="progress">That of the current stage.</param>
    public void SetProgress(float progress)
    {
        CurrentStageProgress = progress;
        Progress = MaxSublevelCount <= 1 ? progress : (CurrentSublevelIndex + progress) / MaxSublevelCount;
    }

    /// <summary>The share of all cells that are solved, given letters included: what calendars and events show.</summary>
    public float GetLevelProgress()
    {
        var stage = HasData ? (float)OriginalText.Count(cell => cell.IsCompleted) / OriginalText.Count : 0;
        return MaxSublevelCount < 1 ? stage : (stage + CurrentSublevelIndex) / MaxSublevelCount;
    }

    /// <summary>Goes on to the next stage, whose board is not there yet.</summary>
    public void CompleteStage()
    {
        OriginalText.Clear();
        WordBlockers.Clear();
        PromisedCells.Clear();
        WordCurtainSaveDataList?.Clear();
        SelectedCellId = -1;
        CurrentSublevelIndex++;
        SolitaireDeckStorage = new();
    }

    /// <summary>An older file lacks what was added later.</summary>
    [MemoryPackOnDeserialized]
    void OnDeserialized()
    {
        OriginalText ??= [];
        WordBlockers ??= [];
        PromisedCells ??= [];
        SolitaireDeckStorage ??= new();
        LevelTextEncrypted ??= "";
        TagsText ??= "";
    }
}
