/*
 * Gives segments their shared access to the stored days and the filters that cut them to a span.
 * Records are dated by the second in which their day began, and the filters compare against that.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

public abstract class BaseActivitySegment(UserActivityStorageModel activityStorageModel) : IActivitySegment
{
    protected const int SecondsADay = 24 * 60 * 60;

    protected UserActivityStorage Storage => activityStorageModel.Data;
    protected static long Today => UserActivityStorageModel.Today;

    public abstract int GetCountByDays(int daysCount);
    public abstract int GetCountByLifetime();

    /// <summary>Today and the days before it, so many in all.</summary>
    protected static int CountWithToday(IEnumerable<BaseActivityData> days, int daysCount)
    {
        // At 10:00 with daysCount 2 the span starts at 10:00 two days ago, so the day starts of
        // yesterday and today fall in.
        var now = TimeExtensions.GetNowTimestamp();
        return days.Where(day => day.DateTimestamp >= now - daysCount * SecondsADay && day.DateTimestamp <= now).Sum(day => day.Count);
    }

    /// <summary>So many whole days before today.</summary>
    protected static IEnumerable<T> Before<T>(IEnumerable<T> days, int daysCount) where T : BaseActivityData =>
        days.Where(day => day.DateTimestamp >= Today - daysCount * SecondsADay && day.DateTimestamp < Today);

    /// <summary>
    /// Leaves out the unfinished day, for totals up to yesterday.
    /// </summary>
    protected static IEnumerable<T> WithoutToday<T>(IEnumerable<T> days) where T : BaseActivityData => days.Where(day => day.DateTimestamp != Today);
}
