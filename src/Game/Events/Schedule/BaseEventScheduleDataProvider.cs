using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events;

public interface IEventScheduleDataProvider
{
    /// <summary>What may be started now, in this order.</summary>
    List<EventScheduleData> GetActiveEventScheduleDataList();
}

/// <summary>Looks through the calendar of one category, and then through what is to be started beside the calendar.</summary>
public abstract class BaseEventScheduleDataProvider(EEventCategory category) : IEventScheduleDataProvider
{
    [Inject] protected EventScheduleRemoteConfig Schedule { get; private set; } = null!;
    [Inject] protected EventsStorageModel Storage { get; private set; } = null!;
    [Inject] EventCategories Categories { get; set; } = null!;
    [Inject] EventSettingsConfig Settings { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    public virtual List<EventScheduleData> GetActiveEventScheduleDataList()
    {
        var (now, candidates) = (Time.UtcNow, GetEventsList().Concat(GetForceStartEventsList()).ToList());
        if (candidates.Count == 0 || !IsAvailable()) return [];
        var due = candidates.Where(entry => !IsEventSameNameStarted(entry.EventName) && IsAvailableEvent(entry, now)
            && !IsEventCompleted(entry.EventId) && !IsEventStarted(entry.EventId));
        return [.. GetFirstAvailableEvent() ? due.Take(1) : due];
    }

    protected virtual List<EventScheduleData> GetEventsList() => Categories.GetCalendar(category);

    protected virtual IEnumerable<EventScheduleData> GetForceStartEventsList() =>
        Storage.Data.ForceScheduleEventsList.Where(entry => Settings.GetEventCategory(entry.EventName) == category);

    /// <summary>The player may take part in events of this category at all.</summary>
    protected virtual bool IsAvailable() => true;

    protected virtual bool IsAvailableEvent(EventScheduleData entry, DateTime now) => entry.IsOnScheduleAt(now);

    /// <summary>True starts one at a time.</summary>
    protected virtual bool GetFirstAvailableEvent() => false;

    protected virtual bool IsEventCompleted(string eventId) => Storage.Data.CompletedEvents.Contains(eventId);
    protected virtual bool IsEventStarted(string eventId) => Storage.Data.IsEventStarted(eventId);

    bool IsEventSameNameStarted(string eventName) => Storage.Data.Events.Exists(data => data.EventName == eventName && !data.IsCompleted);
}

/// <summary>For events that wait until the player has come far enough, and has the first event behind them.</summary>
public abstract class GatedEventScheduleDataProvider(EEventCategory category) : BaseEventScheduleDataProvider(category)
{
    [Inject] IEventModuleAvailableProvider AvailableProvider { get; set; } = null!;
    [Inject] IFirstUserEventController FirstUserEvent { get; set; } = null!;

    protected override bool IsAvailable() => AvailableProvider.IsEventsAvailable() && FirstUserEvent.IsFirstEventCompleted();
}

/// <summary>For events that are played in the campaign, and so need some of it to be left.</summary>
public class CampaignEventScheduleDataProvider(EEventCategory category) : GatedEventScheduleDataProvider(category)
{
    [Inject] EndlessLevelsCountProvider LevelsCountProvider { get; set; } = null!;

    protected override bool IsAvailable() => base.IsAvailable() && !LevelsCountProvider.IsLevelsChainEnded;
}
