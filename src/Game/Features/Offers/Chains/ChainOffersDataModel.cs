/*
 * Keeps the saved state of the chain that runs or ran last, and the days on which each chain
 * began. The methods change Data in memory only, so the caller has to save. A chain is set up in
 * order: ClearData, then its id and times, then CreateOffersData, then MarkOfferAsStarted.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Features.Offers;

/// <summary>The days on which a chain began.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOfferActivityInfo
{
    [MemoryPackOrder(0)] public string OfferId { get; set; } = "";
    [MemoryPackOrder(1)] public List<StoredTimestamp> StartDateTimestamps { get; set; } = [];
}

/// <summary>Who changes it saves it.</summary>
[StoredAs("Zarnock.Offers.ChainOffersDataModel")]
public sealed class ChainOffersDataModel : BinaryDataModel<ChainOffersStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>
    /// Goes by the flag alone; the finish time has to be compared by the caller.
    /// </summary>
    public bool IsOfferActive => !string.IsNullOrWhiteSpace(Data.OfferId) && !Data.IsOfferExpired;

    /// <summary>
    /// Carries over only the start days, so a chain cannot begin twice in a day. The storage is a
    /// new object: read Data again after this call.
    /// </summary>
    public void ClearData() => Persistence = new ChainOffersStorage { OffersActivities = Data.OffersActivities };

    public void CreateOffersData(long now, int stepsCount)
    {
        Data.RewardsStatus = [.. Enumerable.Range(0, stepsCount).Select(_ => new ChainOfferRewardStatus())];
        MarkRewardAsUnlocked(0, now);
    }

    public ChainOfferRewardStatus? GetRewardStatusByIndex(int index) => Data.RewardsStatus.ElementAtOrDefault(index);

    /// <summary>
    /// Steps unlock in order, so the last unlocked one is the current one; −1 when none is.
    /// </summary>
    public int GetCurrentRewardIndex() => Data.RewardsStatus.FindLastIndex(static status => status.IsRewardUnlocked);

    /// <summary>
    /// An index outside the list does nothing, so a caller may pass the one after the last step.
    /// </summary>
    public void MarkRewardAsUnlocked(int index, long now)
    {
        if (GetRewardStatusByIndex(index) is { } status) (status.IsRewardUnlocked, status.AvailableTimestamp) = (true, now);
    }

    public bool IsOfferHasBeenStartedToday(string offerId, DateTime day) =>
        FindActivity(offerId)?.StartDateTimestamps.Contains(TimeExtensions.GetTimestampFromDate(day.Date)) == true;

    /// <summary>
    /// The time of day is cut off, here and in the check, so both compare the same timestamp.
    /// </summary>
    public void MarkOfferAsStarted(string offerId, DateTime day)
    {
        if (IsOfferHasBeenStartedToday(offerId, day)) return;
        if (FindActivity(offerId) is not { } activity) Data.OffersActivities.Add(activity = new() { OfferId = offerId });
        activity.StartDateTimestamps.Add(TimeExtensions.GetTimestampFromDate(day.Date));
    }

    ChainOfferActivityInfo? FindActivity(string offerId) => Data.OffersActivities.Find(activity => activity.OfferId == offerId);
}
