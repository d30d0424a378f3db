namespace Zarnock.Game.Meta;

/// <summary>How many of a hundred levels that ended were won. 0 when the player only won, or only lost.</summary>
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
