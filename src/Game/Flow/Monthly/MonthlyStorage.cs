using MemoryPack;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

/// <summary>What the calendar remembers. Which days are solved is known to the saves of the levels.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class MonthlyStorage
{
    [MemoryPackOrder(0)] public bool FirstOpen { get; set; } = true;

    // The day that the player chose last: the id of its month, its place there, and further down its date.
    [MemoryPackOrder(1)] public string LastSelectedBundleId { get; set; } = "";
    [MemoryPackOrder(2)] public int LastSelectedLevelIndex { get; set; } = -1;

    // Where the calendar stood when it was first opened.
    [MemoryPackOrder(3)] public int CurrentSelectedDay { get; set; } = -1;
    [MemoryPackOrder(4)] public int CurrentSelectedMonth { get; set; } = -1;
    [MemoryPackOrder(5)] public int CurrentSelectedYear { get; set; } = -1;

    [MemoryPackOrder(6)] public DateTime LastSelectedBundle { get; set; }

    /// <summary>The lock on the menu's card was seen to open.</summary>
    [MemoryPackOrder(7)] public bool HasUnlockAnimation { get; set; }
    [MemoryPackOrder(8)] public Dictionary<string, bool> UnlockAnimationPlayedDictionary { get; set; } = [];
    [MemoryPackOrder(9)] public Dictionary<string, DateTime> CompleteBundleDateTimeDictionary { get; set; } = [];

    /// <summary>The missed days for which a video was watched.</summary>
    [MemoryPackOrder(10)] public List<StoredTimestamp> ActivatedByRewardTimestamps { get; set; } = [];
    [MemoryPackOrder(11)] public bool IsDebugDateTimeEnabled { get; set; }
    [MemoryPackOrder(12)] public MonthlyDateTimeData DebugDateTime { get; set; } = new MonthlyDateTimeProvider(GameHost.Current.Time).GetCurrentTime();

    /// <summary>Counted once, and kept up to date from then on.</summary>
    [MemoryPackOrder(13)] public int AllCompletedLevelsCount { get; set; }
    [MemoryPackOrder(14)] public bool AllCompletedLevelsInitialized { get; set; }
    [MemoryPackOrder(16)] public Dictionary<string, int> RevivesCountDictionary { get; set; } = [];

    public bool IsUnlockAnimationPlayed(string bundleId) => !UnlockAnimationPlayedDictionary.TryAdd(bundleId, false) && UnlockAnimationPlayedDictionary[bundleId];

    public void SetUnlockAnimationPlayed(string bundleId, bool isPlayed) => UnlockAnimationPlayedDictionary[bundleId] = isPlayed;

    public bool TryGetCompletedBundleDateTime(string bundleId, out DateTime dateTime) => CompleteBundleDateTimeDictionary.TryGetValue(bundleId, out dateTime);

    /// <summary>The first time counts.</summary>
    public void SetCompletedBundleDateTime(string bundleId, DateTime dateTime) => CompleteBundleDateTimeDictionary.TryAdd(bundleId, dateTime);

    public bool HasRewardTimeStamp(long timestamp) => ActivatedByRewardTimestamps.Contains(timestamp);

    public void SetRewardTimestamp(long timestamp)
    {
        if (!HasRewardTimeStamp(timestamp)) ActivatedByRewardTimestamps.Add(timestamp);
    }
}
