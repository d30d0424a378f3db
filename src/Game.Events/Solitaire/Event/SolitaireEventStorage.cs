using MemoryPack;
using Newtonsoft.Json;
using R3;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>What the event remembers: its books like any others, in an order of its own, and the hints and gifts beside them.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SolitaireEventStorage
{
    public SolitaireEventStorage() => Books.RunCleared += ClearHintsAndGifts;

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
    void ClearHintsAndGifts()
    {
        IsLevelStartRewardClaimed = IsTutorialCompleteRewardClaimed = false;
        HintsDict.Clear();
    }
}
