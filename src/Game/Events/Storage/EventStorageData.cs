using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Events;

/// <summary>
/// An event that runs or is about to. Its currency goes three steps: claimed on a level, credited when the level is won, and counted into
/// the progress when the player looks at the event.
/// </summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventStorageData
{
    /// <summary>Stands in for the name in old saves.</summary>
    [MemoryPackOrder(0)] public EEventsType EventType { get; set; }

    [MemoryPackOrder(1)] public string EventName { get; set; } = "";
    [MemoryPackOrder(2)] public string EventId { get; set; } = "";
    [MemoryPackOrder(3)] public string RewardConfigId { get; set; } = "";

    /// <summary>The player has not been told of it yet.</summary>
    [MemoryPackOrder(4)] public bool IsFirstStart { get; set; }

    /// <summary>It did not wait for its turn among the popups.</summary>
    [MemoryPackOrder(5)] public bool StartByDebug { get; set; }

    [MemoryPackOrder(6)] public DateTime StartDateTime { get; set; }
    [MemoryPackOrder(7)] public DateTime EndDateTime { get; set; }

    /// <summary>Credited, and not shown yet.</summary>
    [MemoryPackOrder(8)] public int CounterCurrency { get; set; }

    [MemoryPackOrder(9)] public int CurrentCurrency { get; set; }
    [MemoryPackOrder(10)] public int MaxCurrency { get; set; }
    [MemoryPackOrder(11)] public int FinalMaxCurrency { get; set; } = -1;
    [MemoryPackOrder(12)] public int AllCollectedCurrency { get; set; }

    /// <summary>By the ids of levels that are not won yet.</summary>
    [MemoryPackOrder(13)] public Dictionary<string, int> ClaimCurrencyDictionary { get; set; } = [];

    /// <summary>How much lies on each stage of such a level.</summary>
    [MemoryPackOrder(14)] public Dictionary<string, List<int>> MaxCurrencyDictionary { get; set; } = [];

    /// <summary>It runs whatever the calendar says.</summary>
    [MemoryPackOrder(15)] public bool IgnoreSchelude { get; set; }

    /// <summary>The goal is reached, but the event stays until its time is up.</summary>
    [MemoryPackOrder(16)] public bool IsCompleted { get; set; }

    /// <summary>The how-manieth event of this player it is.</summary>
    [MemoryPackOrder(17)] public int EventNumber { get; set; } = -1;

    [MemoryPackOrder(18)] public string StyleId { get; set; } = "";

    /// <summary>Its invitation lies on the screen.</summary>
    [MemoryPackOrder(19)] public bool IsBeingTold { get; set; }

    [MemoryPackIgnore, JsonIgnore] public float CurrentProgress => MaxCurrency > 0 ? (float)CurrentCurrency / MaxCurrency : 1;
    [MemoryPackIgnore, JsonIgnore] public bool IsProgressChanged => CounterCurrency > 0;
    [MemoryPackIgnore, JsonIgnore] public bool IsAllCurrencyCollected => GetCurrentCurrencyCount() >= MaxCurrency;

    public int GetCurrentCurrencyCount() => CounterCurrency + CurrentCurrency;
    public int GetAnalyticsCurrentCurrencyCount() => AllCollectedCurrency;

    public int GetClaimedCurrency(string levelId) => ClaimCurrencyDictionary.GetValueOrDefault(levelId);
    public void TryAddCurrency(string levelId, int count) => ClaimCurrencyDictionary[levelId] = GetClaimedCurrency(levelId) + count;

    /// <summary>False when nothing was ever claimed on the level.</summary>
    public bool ResetCurrency(string levelId)
    {
        if (!ClaimCurrencyDictionary.ContainsKey(levelId)) return false;
        ClaimCurrencyDictionary[levelId] = 0;
        return true;
    }

    /// <summary>Credits what was claimed on a level, and forgets the level.</summary>
    public void AddClaimedCurrency(string levelId, int multiplier)
    {
        if (!ClaimCurrencyDictionary.Remove(levelId, out var claimed)) return;
        CounterCurrency += claimed * multiplier;
        AllCollectedCurrency += claimed * multiplier;
        MaxCurrencyDictionary.Remove(levelId);
    }

    public void AddCounterCurrency(int count) => CounterCurrency += count;

    /// <summary>The player sees what was credited.</summary>
    public void CountCurrency() => (CurrentCurrency, CounterCurrency) = (GetCurrentCurrencyCount(), 0);

    public List<int> GetMaxClaimedCurrency(string levelId) => MaxCurrencyDictionary.GetValueOrDefault(levelId) ?? [];

    /// <summary>What a level was given first stays, as long as it has as many stages.</summary>
    public void SetMaxClaimedCurrency(string levelId, List<int> counts)
    {
        if (GetMaxClaimedCurrency(levelId).Count != counts.Count) MaxCurrencyDictionary[levelId] = counts;
    }
}

public static class EventExtensions
{
    /// <summary>Also one that is yet to begin: it was started while the device's clock was ahead, and would stand in the way until then.</summary>
    public static bool IsEventExpired(this EventStorageData data) => GameHost.Current.Time.UtcNow is var now
        && (now >= data.EndDateTime || !data.IgnoreSchelude && data.StartDateTime - now > TimeSpan.FromDays(1));
    public static bool IsEventCompleted(this EventStorageData data) => data.IsAllCurrencyCollected;
}
