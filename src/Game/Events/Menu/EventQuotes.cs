using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events;

/// <summary>The events that bring quotes of their own, such as the picture books. They end, so they come before all that can wait.</summary>
public sealed class EventQuotes(EventsModuleDataProvider events, EventCategories categories, EventPanelShowProcessor panels, EventStartProcessor starts, Container container)
    : IQuoteElsewhere
{
    public int Order => 0;

    public string? FindQuote() => Find() is { } run ? Terms.Translate(events.GetTitleKey(run.EventName)) : null;

    public void Open()
    {
        if (Find() is not { } run) return;
        if (events.IsEventStartedById(run.EventId)) panels.ShowEventPanel(run.EventName, run.EventId);
        else starts.AnnounceNow(run);
    }

    EventStorageData? Find() => events.GetCurrentEvents().Where(run => !run.IsAllCurrencyCollected)
        .Concat(events.GetEventsListToStart())
        .Where(run => !run.IsEventExpired() && categories[events.GetEventCategory(run.EventName)].HasQuotes?.Invoke(container) == true)
        .MinBy(run => run.EndDateTime);
}
