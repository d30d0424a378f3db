using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Features.Offers;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOffersStorage
{
    /// <summary>That which runs, or ran last.</summary>
    [MemoryPackOrder(0)] public string? OfferId { get; set; } = "";
    [MemoryPackOrder(1)] public bool IsOfferExpired { get; set; }
    /// <summary>The last step that the player has seen ready.</summary>
    [MemoryPackOrder(2)] public int LastShownAvailableIndex { get; set; } = -1;
    [HappenedAt, MemoryPackOrder(3)] public int ActivateDateTimestamp { get; set; }
    [DueAt, MemoryPackOrder(4)] public int FinishDateTimestamp { get; set; }
    [HappenedAt, MemoryPackOrder(5)] public int ShowDateTimestamp { get; set; }
    [MemoryPackOrder(6)] public List<ChainOfferRewardStatus> RewardsStatus { get; set; } = [];
    [MemoryPackOrder(7)] public List<ChainOfferActivityInfo> OffersActivities { get; set; } = [];
    /// <summary>The settings as they were when the chain began: it does not change under the player's hands.</summary>
    [MemoryPackOrder(8)] public ChainOffersCacheData? CacheData { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOfferRewardStatus
{
    [MemoryPackOrder(0)] public bool IsRewardClaimed { get; set; }
    /// <summary>Its turn has come; it may still have to wait.</summary>
    [MemoryPackOrder(1)] public bool IsRewardUnlocked { get; set; }
    [MemoryPackOrder(2)] public bool IsUnlockEventSent { get; set; }
    [MemoryPackOrder(3)] public int AdWatchedCount { get; set; }
    /// <summary>When its turn came.</summary>
    [HappenedAt, MemoryPackOrder(4)] public int AvailableTimestamp { get; set; }
}

/// <summary>The days on which a chain began.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOfferActivityInfo
{
    [MemoryPackOrder(0)] public string OfferId { get; set; } = "";
    [MemoryPackOrder(1)] public List<int> StartDateTimestamps { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOffersCacheData
{
    [MemoryPackOrder(0)] public ChainOffersRemoteData RemoteData { get; set; } = new();
    /// <summary>Stays empty: the days are always those of the present settings.</summary>
    [MemoryPackOrder(1)] public ChainOffersScheduleData ScheduleData { get; set; } = new();
}

/// <summary>Who changes it saves it.</summary>
[StoredAs("Zarnock.Offers.ChainOffersDataModel")]
public sealed class ChainOffersDataModel : BinaryDataModel<ChainOffersStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public bool IsOfferActive => !string.IsNullOrWhiteSpace(Data.OfferId) && !Data.IsOfferExpired;

    public void ClearData() => Persistence = new ChainOffersStorage { OffersActivities = Data.OffersActivities };

    public void CreateOffersData(int now, int stepsCount)
    {
        Data.RewardsStatus = [.. Enumerable.Range(0, stepsCount).Select(_ => new ChainOfferRewardStatus())];
        MarkRewardAsUnlocked(0, now);
    }

    public ChainOfferRewardStatus? GetRewardStatusByIndex(int index) => Data.RewardsStatus.ElementAtOrDefault(index);

    public int GetCurrentRewardIndex() => Data.RewardsStatus.FindLastIndex(static status => status.IsRewardUnlocked);

    public void MarkRewardAsUnlocked(int index, int now)
    {
        if (GetRewardStatusByIndex(index) is { } status) (status.IsRewardUnlocked, status.AvailableTimestamp) = (true, now);
    }

    public bool IsOfferHasBeenStartedToday(string offerId, DateTime day) => FindActivity(offerId)?.StartDateTimestamps.Contains(TimeExtensions.GetTimestampFromDate(day.Date)) == true;

    public void MarkOfferAsStarted(string offerId, DateTime day)
    {
        if (IsOfferHasBeenStartedToday(offerId, day)) return;
        if (FindActivity(offerId) is not { } activity) Data.OffersActivities.Add(activity = new() { OfferId = offerId });
        activity.StartDateTimestamps.Add(TimeExtensions.GetTimestampFromDate(day.Date));
    }

    ChainOfferActivityInfo? FindActivity(string offerId) => Data.OffersActivities.Find(activity => activity.OfferId == offerId);
}
