/*
 * Keeps boosters that last for a time, and gives them to levels. AddBooster sets or extends an end
 * time in the stored list, a tick each second drops the entries that are over, and the level start
 * processor hands the others to LevelBoosterCore. Each change to the list is followed by a save.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;

namespace Zarnock.Game.Rewards;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class TimedBoosterStorage
{
    /// <summary>
    /// The order numbers identify members in saved data, so they must not be reassigned.
    /// </summary>
    [MemoryPackOrder(0)] public List<TimedBoosterStorageItem> BoostersList { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class TimedBoosterStorageItem
{
    [MemoryPackOrder(0)] public string BoosterId { get; set; } = "";
    /// <summary>
    /// In seconds. The default of -1 lies in the past, so an entry without an end counts as over.
    /// </summary>
    [DueAt, MemoryPackOrder(1)] public StoredTimestamp EndTimestamp { get; set; } = -1;
}

[StoredAs("Zarnock.Boosters.TimedBoosterStorageModel")]
public sealed class TimedBoosterStorageModel : BinaryDataModel<TimedBoosterStorage>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>Boosters that the player owns for a while, by the clock of the device: every level that starts meanwhile gets them.</summary>
public sealed class TimedBoosterCore(TimedBoosterStorageModel storageModel, GameBoosterDataProvider dataProvider, LevelBoosterCore levelBoosters) : IEverySecondTickable
{
    List<TimedBoosterStorageItem> Items => storageModel.Data.BoostersList;

    /// <summary>One that runs already runs so much longer.</summary>
    public void AddBooster(string boosterId, int minutes)
    {
        if (dataProvider.GetBoosterConfig(boosterId) is null) return;
        if (Items.Find(item => item.BoosterId == boosterId) is not { } booster) Items.Add(booster = new() { BoosterId = boosterId });
        // Counts from now or from the old end, whichever is later. At 1000, 10 minutes give 1600
        // to a new booster, and 1900 to one that would end at 1300.
        booster.EndTimestamp = Math.Max(booster.EndTimestamp, TimeExtensions.GetNowTimestamp()) + minutes * 60;
        storageModel.Save();
    }

    /// <summary>
    /// Filtered here as well, since an entry can end between two ticks.
    /// </summary>
    public List<string> GetLevelBoostersToActivate() => [.. Items.Where(item => !IsOver(item)).Select(item => item.BoosterId)];

    public void EverySecondTick()
    {
        if (!Items.Exists(IsOver)) return;
        // The ids are read from the entries, so this must come before they are removed.
        foreach (var booster in Items.FindAll(IsOver)) levelBoosters.ForgetArrival(booster.BoosterId);
        Items.RemoveAll(IsOver);
        storageModel.Save();
    }

    /// <summary>
    /// An end equal to now already counts as over.
    /// </summary>
    static bool IsOver(TimedBoosterStorageItem item) => item.EndTimestamp <= TimeExtensions.GetNowTimestamp();
}

public sealed class TimedBoosterLevelStartProcessor(TimedBoosterCore timedBoosterCore, LevelBoosterCore levelBoosterCore) : BoosterLevelStartProcessor(order: 21)
{
    protected override void Prepare(BaseLevelData levelData, ELevelMode levelMode)
    {
        foreach (var id in timedBoosterCore.GetLevelBoostersToActivate()) levelBoosterCore.AddBooster(id, BoosterGivers.Timed);
    }
}
