/*
 * Fills a dictionary with the count on hand and, for each of four stretches of days, two totals
 * and two averages: 17 entries in all. The keys are what experiments go by, so renaming one cuts
 * it off from them.
 */
namespace Zarnock.Game.Features.Offers;

/// <summary>Lets experiments choose players by how they use their skip-its.</summary>
public sealed class SkipItsCustomAttributesProvider(SkipItDataModel model, SkipItUseActivitySegment spent, SkipItModuleProvider provider)
{
    public Dictionary<string, object> GetSkipItsCustomAttributes()
    {
        // Before the start, the amount he would begin with stands in for the saved count.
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
