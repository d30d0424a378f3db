/*
 * Decides whether a new player still gets the configured first event, and builds its schedule
 * entry. NeedStartFirstUserEvent asks, GetStartFirstUserEvent hands out the entry and stores its
 * id, and IsFirstEventCompleted reads that id. The answers rest on saved state: the id, the skip
 * flag and the list of completed events.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events;

public sealed class FirstUserEventController(
    EventScheduleRemoteConfig schedule, EventsStorageModel storage, IUserVersionProvider versionProvider,
    IEventModuleAvailableProvider availableProvider, GameTime time) : IFirstUserEventController
{
    FirstEventStorageData Stored => storage.Data.FirstEventStorageData;

    bool IsOutstanding =>
        schedule.FirstEventData is { } first && !Stored.SkipNewUserFirstEvent && !storage.Data.CompletedEvents.Contains(first.EventId);

    public IReadOnlyList<EEventCategory> GetLockedCategoriesByFirstEvent() => schedule.FirstUserLockedCategories;

    /// <summary>
    /// Asking can write: below version 2.1, or with no first event available, the skip flag is set
    /// and the stored id emptied.
    /// </summary>
    public bool NeedStartFirstUserEvent()
    {
        if (versionProvider.IsUserEqualsOrHigherFromVersion(2, 1) && schedule.IsFirstUserEventAvailable) return IsOutstanding;
        Store("", isSkipped: true);
        return false;
    }

    public bool IsFirstEventCompleted() => !schedule.IsFirstUserEventAvailable || Stored.EventId == "" || !IsOutstanding;

    /// <summary>
    /// Completion is checked first: past it IsOutstanding holds, so FirstEventData can't be null
    /// behind the exclamation mark.
    /// </summary>
    public bool IsFirstEventStarted() =>
        !IsFirstEventCompleted() && (NeedStartFirstUserEvent() || storage.Data.Events.Exists(data => data.EventId == schedule.FirstEventData!.EventId));

    public EventScheduleData? GetStartFirstUserEvent()
    {
        if (!availableProvider.IsEventsAvailable() || schedule.FirstEventData is not { } first) return null;
        // The end must be a number of days, counted from now: "3" ends the event 72 hours after
        // this call. A date gives null, and nothing is stored.
        if (EventsDateTimeValidator.Days(first.EndTime) is not { } days) return null;
        var entry = EventScheduleData.Between(time.UtcNow, time.UtcNow.AddDays(days), first.EventName, first.EventId);
        (entry.Currency, entry.PriorityAward, entry.CustomData) = (first.Currency, first.PriorityAward, first.CustomData);
        Store(first.EventId, isSkipped: false);
        return entry;
    }

    public void SetSkipNewUserFirstEvent() => Store(Stored.EventId, isSkipped: true);

    /// <summary>The menu asks each time that it is shown; only news is written.</summary>
    void Store(string eventId, bool isSkipped)
    {
        if ((Stored.EventId, Stored.SkipNewUserFirstEvent) == (eventId, isSkipped)) return;
        (Stored.EventId, Stored.SkipNewUserFirstEvent) = (eventId, isSkipped);
        storage.Save();
    }
}
