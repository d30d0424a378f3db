using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

public abstract class BaseActivitySegment(UserActivityStorageModel activityStorageModel) : IActivitySegment
{
    protected const int SecondsADay = 24 * 60 * 60;

    protected UserActivityStorage Storage => activityStorageModel.Data;
    protected static int Today => UserActivityStorageModel.Today;

    public abstract int GetCountByDays(int daysCount);
    public abstract int GetCountByLifetime();

    /// <summary>Today and the days before it, so many in all.</summary>
    protected static int CountWithToday(IEnumerable<BaseActivityData> days, int daysCount)
    {
        var now = TimeExtensions.GetNowTimestamp();
        return days.Where(day => day.DateTimestamp >= now - daysCount * SecondsADay && day.DateTimestamp <= now).Sum(day => day.Count);
    }

    /// <summary>So many whole days before today.</summary>
    protected static IEnumerable<T> Before<T>(IEnumerable<T> days, int daysCount) where T : BaseActivityData =>
        days.Where(day => day.DateTimestamp >= Today - daysCount * SecondsADay && day.DateTimestamp < Today);

    protected static IEnumerable<T> WithoutToday<T>(IEnumerable<T> days) where T : BaseActivityData => days.Where(day => day.DateTimestamp != Today);
}

/// <summary>Hints that were used.</summary>
public sealed class BoosterUseActivitySegment(UserActivityStorageModel activityStorageModel) : BaseActivitySegment(activityStorageModel)
{
    public override int GetCountByDays(int daysCount) => CountWithToday(Storage.BoosterUseActivityDataList, daysCount);
    public override int GetCountByLifetime() => WithoutToday(Storage.BoosterUseActivityDataList).Sum(day => day.Count);
}

/// <summary>Hints that were gained.</summary>
public sealed class BoosterClaimActivitySegment(UserActivityStorageModel activityStorageModel) : BaseActivitySegment(activityStorageModel)
{
    public override int GetCountByDays(int daysCount) => CountWithToday(Storage.BoosterClaimActivityDataList, daysCount);
    public override int GetCountByLifetime() => WithoutToday(Storage.BoosterClaimActivityDataList).Sum(day => day.Count);
}

public sealed class ReviveUseActivitySegment(UserActivityStorageModel activityStorageModel) : BaseActivitySegment(activityStorageModel)
{
    public override int GetCountByDays(int daysCount) => CountWithToday(Storage.ReviveUseActivityDataList, daysCount);
    public override int GetCountByLifetime() => WithoutToday(Storage.ReviveUseActivityDataList).Sum(day => day.Count);
}

/// <summary>Levels that were won. Today doesn't count yet.</summary>
public sealed class LevelPassedActivitySegment(UserActivityStorageModel activityStorageModel) : BaseActivitySegment(activityStorageModel)
{
    List<LevelPassedActivityData> Days => Storage.LevelPassedActivityDataList;

    public override int GetCountByDays(int daysCount) => Before(Days, daysCount).Sum(day => day.Count);
    public int GetCountByDays(ELevelMode levelMode, int daysCount) => Before(Days, daysCount).Where(day => day.LevelMode == levelMode).Sum(day => day.Count);
    public override int GetCountByLifetime() => WithoutToday(Days).Sum(day => day.Count);

    public int GetCountByActiveDays(int daysCount) => GetCountsOfActiveDays(daysCount).Sum();
    public float GetAvgCountByActiveDays(int daysCount) => GetCountsOfActiveDays(daysCount) is { Length: > 0 } counts ? (float)counts.Sum() / counts.Length : 0;
    public int GetMaxCountByActiveDays(int daysCount) => GetCountsOfActiveDays(daysCount).DefaultIfEmpty(0).Max();

    /// <summary>How many levels were won on each of the last days on which the player really played.</summary>
    int[] GetCountsOfActiveDays(int daysCount) =>
        [.. Storage.ActiveDaysList.Where(day => day != Today).TakeLast(daysCount).Select(active => Days.Where(day => day.DateTimestamp == active).Sum(day => day.Count))];
}

/// <summary>Of a hundred levels that ended, how many were won. 0 when the player only won, or only lost.</summary>
public sealed class WinRateActivitySegment(UserActivityStorageModel activityStorageModel) : BaseActivitySegment(activityStorageModel)
{
    public override int GetCountByDays(int daysCount) =>
        GetRate(Before(Storage.LevelPassedActivityDataList, daysCount), Before(Storage.LevelFailedActivityDataList, daysCount));

    public override int GetCountByLifetime() => GetRate(WithoutToday(Storage.LevelPassedActivityDataList), WithoutToday(Storage.LevelFailedActivityDataList));

    static int GetRate(IEnumerable<BaseActivityData> passedDays, IEnumerable<BaseActivityData> failedDays)
    {
        var (passed, failed) = (passedDays.Sum(day => day.Count), failedDays.Sum(day => day.Count));
        return passed == 0 || failed == 0 ? 0 : (int)MathF.Round((float)passed / (passed + failed) * 100);
    }
}
