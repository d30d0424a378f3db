using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>
/// The months that the calendar has for this player: those of the year in which they began to play, and all that came since. Older ones are there
/// only for who has solved something in them.
/// </summary>
public sealed class MonthlyMonths(MonthlyEventLevelsConfig config, AnalyticsModel player, SaveLevelsController saves, MonthlyDateTimeProvider time)
{
    /// <summary>The first day of the first one.</summary>
    public DateTime First
    {
        get
        {
            var today = time.GetCurrentDateTime();
            if (config.MonthlyEventMetaData is not { } months) return today.StartOfMonth();
            var (began, year) = (player.Data.FirstLaunch.Year, months.GetNearestMonth(today).Year);
            var january = new DateTime(began > 1 && began < year ? began : year, 1, 1);
            var all = months.GetStartBundlesDate();
            if (january <= all) return all;
            var solved = TimeExtensions.EachMonth(all, january.AddMonths(-1)).Where(IsTouched).DefaultIfEmpty(january).First();
            return solved.StartOfMonth();
        }
    }

    /// <summary>The first day of each that has begun.</summary>
    public IEnumerable<DateTime> Until(DateTime date)
    {
        var first = First;
        return config.MonthlyEventMetaData?.GetMonthsUntil(date).Where(month => month >= first) ?? [];
    }

    bool IsTouched(DateTime month) => saves.IsBundleCompleted(month.ToLevelPrefix())
        || saves.GetCompletedLevelsIdList().Any(id => id.StartsWith(month.ToLevelPrefix(), StringComparison.Ordinal));
}
