/*
 * Supplies extra parameters for the events that end a level or a stage, and null for others. The
 * combo figures come from the item saved under the level's id, so that item must still be in
 * storage when the event is built; otherwise, or with combos disabled, they are zero. The
 * tournament points and the event id are filled in either way.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Adds to the end of a level, or of a stage, how its combos went.</summary>
public sealed class ComboAnalyticsProvider(
    ComboDataProvider provider, ComboModuleStorageModel storage, WeeklyTournamentProvider tournament, WeeklyTournamentAnalytics tournamentAnalytics)
    : IAnalyticsEventParametersProvider
{
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData)
    {
        var isEnd = analyticsEvent is EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.FailLevel or EAnalyticsEvent.CompleteSubLevel
            or EAnalyticsEvent.FailSubLevel or EAnalyticsEvent.PictureCompleteLevel or EAnalyticsEvent.PictureFailLevel;
        if (!isEnd) return null;

        var combo = provider.IsComboEnabled() && storage.TryGetComboItem(levelData.GetLevelId(), out var saved) ? saved : null;
        return new()
        {
            ["combo_triggers"] = combo?.ComboTriggersCount ?? 0,
            ["combo_decrements"] = combo?.ComboDecrementsCount ?? 0,
            ["combo_modifier_median"] = combo is null ? 0 : (object)Median(combo.ComboMultipliers),
            ["combo_modifier_max"] = combo is null ? 0 : (object)combo.ComboModifierMax,
            ["tournament_points"] = tournament.GetScoreForLevel(levelData),
            ["event_id"] = tournamentAnalytics.GetTournamentId(),
            ["combo_time_median"] = combo is null ? 0 : (object)(float)Median(combo.ComboTimeList.Select(seconds => (double)seconds)),
        };
    }

    /// <summary>
    /// Takes the mean of the two middle values, which are one and the same for an odd count: 1, 2,
    /// 4 give 2, and 1, 2, 3, 4 give 2.5. An empty list gives 0.
    /// </summary>
    static double Median(IEnumerable<double> values) =>
        values.Order().ToList() is { Count: > 0 } sorted ? (sorted[(sorted.Count - 1) / 2] + sorted[sorted.Count / 2]) / 2 : 0;
}
