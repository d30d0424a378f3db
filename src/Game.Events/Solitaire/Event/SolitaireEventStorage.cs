using Halvane;
using MemoryPack;
using Newtonsoft.Json;
using R3;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>What the event remembers: its books like any others, in an order of its own, and the hints and gifts beside them.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SolitaireEventStorage
{
    [MemoryPackIgnore, JsonIgnore] public ThematicsEventStorage Books { get; } = new();

    [MemoryPackOrder(0)] public bool IsTutorialCompleted { get => Books.IsTutorialCompleted; set => Books.IsTutorialCompleted = value; }
    [MemoryPackOrder(1)] public bool IsInfoPanelShown { get; set; }

    [MemoryPackOrder(2), MemoryPackAllowSerialize]
    public ReactiveProperty<string> CurrentLevelsBundle { get => Books.CurrentLevelsBundle; set => Books.CurrentLevelsBundle = value; }

    [MemoryPackOrder(3)] public string CurrentLevelsEventName { get => Books.CurrentLevelsEventName; set => Books.CurrentLevelsEventName = value; }
    [MemoryPackOrder(4)] public int AllCompletedLevelsCount { get => Books.AllCompletedLevelsCount; set => Books.AllCompletedLevelsCount = value; }
    [MemoryPackOrder(5)] public bool IsLevelStartRewardClaimed { get; set; }
    [MemoryPackOrder(6)] public bool IsTutorialCompleteRewardClaimed { get; set; }
    [MemoryPackOrder(7)] public Dictionary<SolitaireHintType, int> HintsDict { get; set; } = [];

    /// <summary>A copy, for the file.</summary>
    [MemoryPackOrder(8), JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public Dictionary<string, SolitaireEventStorageData> EventBundlesProgress
    {
        get => Books.EventBundlesProgress.ToDictionary(book => book.Key, book => SolitaireEventStorageData.Of(book.Value));
        set => Books.EventBundlesProgress = value.ToDictionary(book => book.Key, book => book.Value.ToProgress());
    }

    /// <summary>The first run that the player has entered.</summary>
    [MemoryPackOrder(9)] public string? FirstEventId { get; set; }

    [MemoryPackIgnore, JsonIgnore] public bool IsFirstEvent => string.IsNullOrWhiteSpace(FirstEventId) || Books.Current.EventId == FirstEventId;

    /// <summary>Each run has its own.</summary>
    public void ClearHintsAndGifts()
    {
        IsLevelStartRewardClaimed = IsTutorialCompleteRewardClaimed = false;
        HintsDict.Clear();
    }
}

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

[StoredAs("EventsModule.Solitaire.Storage.SolitaireEventStorageModel")]
public sealed class SolitaireEventStorageModel : BinaryDataModel<SolitaireEventStorage>, IBookStorageModel, ISolitaireHintsModel, IAutoBindDataModel, IAutoLoadDataModel
{
    public ThematicsEventStorage Books => Data.Books;

    public bool HasBundleWithName(string eventName) => Books.EventBundlesProgress.ContainsKey(eventName);

    public int GetHintsCount(SolitaireHintType hintType) => Data.HintsDict.GetValueOrDefault(hintType);

    public void SaveHintsModel(SolitaireHintModel hintModel)
    {
        Data.HintsDict[hintModel.HintType] = hintModel.HintsCount;
        Save();
    }
}
