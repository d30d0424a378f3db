/*
 * Hands the quote choice entries of the schedule to the base provider, and reports itself
 * available only while the module is and no event of the category is active.
 */
namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>One run at a time.</summary>
public sealed class QuoteChoiceScheduleDataProvider(QuoteChoiceDataProvider provider, EventsModuleDataProvider events)
    : BaseEventScheduleDataProvider(EEventCategory.QuoteChoice)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListQuoteChoice;
    protected override bool IsAvailable() => provider.IsModuleAvailable && !events.IsAnyEventActive(EEventCategory.QuoteChoice);
}
