/*
 * Lets an event of this category be scheduled just when none of it runs or is about to start, and
 * passes over those marked for a forced finish.
 */
namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>One at a time: there is one wallet, and one list of prices.</summary>
public sealed class ThematicForCurrencyEventScheduleDataProvider(EventsModuleDataProvider events, ThematicForCurrencyRemoteDataProvider remoteData)
    : GatedEventScheduleDataProvider(EEventCategory.ThematicForCurrency)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListThematicForCurrency;

    protected override bool GetFirstAvailableEvent() => true;

    /// <summary>
    /// Events about to start count too; otherwise a second one could be let in before the first has
    /// begun.
    /// </summary>
    protected override bool IsAvailable() => base.IsAvailable()
        && !events.GetCurrentEvents().Concat(events.GetEventsListToStart()).Any(data => events.GetEventCategory(data.EventName) == EEventCategory.ThematicForCurrency);

    protected override bool IsAvailableEvent(EventScheduleData entry, DateTime now) =>
        remoteData.IsEventAvailable(entry.EventName) && base.IsAvailableEvent(entry, now);
}
