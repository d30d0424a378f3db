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

    public float GetAvgCountByActiveDays(int daysCount) => (float)GetCountsOfActiveDays(daysCount).DefaultIfEmpty().Average();

    IEnumerable<int> GetCountsOfActiveDays(int daysCount) =>
        Storage.ActiveDaysList.Where(day => day != Today).TakeLast(daysCount).Select(active => Days.Find(day => day.DateTimestamp == active)?.Count ?? 0);
}

/// <summary>Lets experiments choose players by how they use their skip-its.</summary>
public sealed class SkipItsCustomAttributesProvider(SkipItDataModel model, SkipItUseActivitySegment spent, SkipItModuleProvider provider)
{
    public Dictionary<string, object> GetSkipItsCustomAttributes()
    {
        var attributes = new Dictionary<string, object> { ["skipits_on_hand"] = model.Data.IsFeatureStarted ? model.Data.SkipItsCount : provider.GetDefaultCounter() };
        foreach (var days in (ReadOnlySpan<int>)[3, 7, 14, 30])
        {
            attributes[$"skipit_total_spend_last_{days}_days"] = spent.GetCountByDays(days);
            attributes[$"skipit_total_spend_last_{days}_active_days"] = spent.GetCountByActiveDays(days);
            attributes[$"skipit_avg_spend_last_{days}_days"] = spent.GetAvgCountByDays(days);
            attributes[$"skipit_avg_spend_last_{days}_active_days"] = spent.GetAvgCountByActiveDays(days);
        }
        return attributes;
    }
}
