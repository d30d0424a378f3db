namespace Zarnock.Game.Meta;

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
