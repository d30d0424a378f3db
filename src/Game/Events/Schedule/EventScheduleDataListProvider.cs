/*
 * Gathers the runs of all categories into one list, in a fixed order. An active first stream
 * answers alone, even with nothing. Otherwise the first event of a new player leads, and the
 * categories it locks are left out; the provider of each remaining category adds its own runs.
 * Format then groups the result.
 */
namespace Zarnock.Game.Events;

/// <summary>All that may be started now. New players have a schedule of their own, or one event before the others.</summary>
public sealed class EventScheduleDataListProvider(
    EventScheduleDataProviderFactory factory, IFirstUserEventController firstUserEvent, IEventFirstStreamModule firstStream,
    EventSettingsConfig settings, EventCategories categories) : IEventScheduleDataProvider
{
    /// <summary>Other kinds follow.</summary>
    static readonly EEventCategory[] s_order =
    [
        EEventCategory.Regatta, EEventCategory.StreakTournament, EEventCategory.Fireworks, EEventCategory.Regular, EEventCategory.Chest,
        EEventCategory.AdaptiveChest, EEventCategory.Tournament, EEventCategory.Thematic, EEventCategory.Solitaire,
        EEventCategory.ThematicForCurrency, EEventCategory.DuelTowers, EEventCategory.QuoteChoice, EEventCategory.Album,
        EEventCategory.WordsExcavation,
    ];

    public List<EventScheduleData> GetActiveEventScheduleDataList()
    {
        if (firstStream.IsActiveAndEnabled()) return firstStream.TryGetActiveEventScheduleDataList(out var stream) ? Format(stream) : [];

        var (due, withheld) = (new List<EventScheduleData>(), (IReadOnlyList<EEventCategory>)[]);
        if (!firstUserEvent.NeedStartFirstUserEvent() || firstStream.WasEnabled)
        {
            // Nothing is withheld on this path, as the list of locked categories stays empty.
            firstUserEvent.SetSkipNewUserFirstEvent();
        }
        else
        {
            withheld = firstUserEvent.GetLockedCategoriesByFirstEvent();
            if (firstUserEvent.GetStartFirstUserEvent() is { } first) due.Add(first);
        }
        // Union keeps the order above, drops repeats and appends categories that aren't listed
        // there. A category without a provider adds nothing.
        foreach (var category in s_order.Union(categories.All.Select(static definition => definition.Category)).Except(withheld))
            due.AddRange(factory.GetEventScheduleDataProvider(category)?.GetActiveEventScheduleDataList() ?? []);
        // Groups stand where their id first appeared: A, B, A becomes A, A, B, or A, B for the
        // kinds that keep one entry.
        return Format(due);
    }

    /// <summary>Entries of one id stand together; of those that can be begun anew, only the first counts.</summary>
    List<EventScheduleData> Format(List<EventScheduleData> entries) =>
    [
        .. entries.GroupBy(entry => (entry.EventId, Category: settings.GetEventCategory(entry.EventName))).SelectMany(group =>
            group.Key.Category is EEventCategory.Regatta or EEventCategory.StreakTournament or EEventCategory.Fireworks ? group.Take(1) : group),
    ];
}
