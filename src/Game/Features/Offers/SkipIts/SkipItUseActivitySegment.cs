/*
 * Counts spent skip-its over stretches of days, from the model's day records. The lifetime and
 * active-day figures leave today out.
 */
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Features.Offers;

/// <summary>Skip-its that were spent.</summary>
public sealed class SkipItUseActivitySegment(UserActivityStorageModel activityStorageModel, SkipItDataModel model) : BaseActivitySegment(activityStorageModel)
{
    List<SkipItUseActivityData> Days => model.Data.SkipItUseActivityData;

    public override int GetCountByDays(int daysCount) => CountWithToday(Days, daysCount);

    public override int GetCountByLifetime() => WithoutToday(Days).Sum(day => day.Count);

    public float GetAvgCountByDays(int daysCount) => (float)GetCountByDays(daysCount) / daysCount;

    public int GetCountByActiveDays(int daysCount) => GetCountsOfActiveDays(daysCount).Sum();

    /// <summary>
    /// Average throws on an empty list, so a player without active days gets a single 0.
    /// </summary>
    public float GetAvgCountByActiveDays(int daysCount) => (float)GetCountsOfActiveDays(daysCount).DefaultIfEmpty().Average();

    /// <summary>
    /// An active day without spending counts as 0: spends of 4, none and 2 average 2, not 3.
    /// </summary>
    IEnumerable<int> GetCountsOfActiveDays(int daysCount) =>
        Storage.ActiveDaysList.Where(day => day != Today).TakeLast(daysCount).Select(active => Days.Find(day => day.DateTimestamp == active)?.Count ?? 0);
}
