/*
 * Counts the use and gain of hints and the use of revives from stored lists of days. Each class
 * only picks its list and leaves the choice of days to inherited helpers. Counts by days and by
 * lifetime go through different helpers, so they need not agree even over a long span.
 */
namespace Zarnock.Game.Meta;

/// <summary>Hints that were used.</summary>
public sealed class BoosterUseActivitySegment(UserActivityStorageModel activityStorageModel) : BaseActivitySegment(activityStorageModel)
{
    public override int GetCountByDays(int daysCount) => CountWithToday(Storage.BoosterUseActivityDataList, daysCount);
    /// <summary>
    /// Sum gives 0 when no days come back.
    /// </summary>
    public override int GetCountByLifetime() => WithoutToday(Storage.BoosterUseActivityDataList).Sum(day => day.Count);
}

/// <summary>Hints that were gained.</summary>
public sealed class BoosterClaimActivitySegment(UserActivityStorageModel activityStorageModel) : BaseActivitySegment(activityStorageModel)
{
    public override int GetCountByDays(int daysCount) => CountWithToday(Storage.BoosterClaimActivityDataList, daysCount);
    public override int GetCountByLifetime() => WithoutToday(Storage.BoosterClaimActivityDataList).Sum(day => day.Count);
}

/// <summary>
/// Revives that were used, read from a list apart from that of the hints.
/// </summary>
public sealed class ReviveUseActivitySegment(UserActivityStorageModel activityStorageModel) : BaseActivitySegment(activityStorageModel)
{
    public override int GetCountByDays(int daysCount) => CountWithToday(Storage.ReviveUseActivityDataList, daysCount);
    public override int GetCountByLifetime() => WithoutToday(Storage.ReviveUseActivityDataList).Sum(day => day.Count);
}
