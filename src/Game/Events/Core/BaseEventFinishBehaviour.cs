using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

public interface IEventFinishBehaviour
{
    void TryFinishEvent(EventStorageData data);
    void TryForceFinishEvent(EventStorageData data);
}

/// <summary>Puts the last panel of an event among the popups of the menu. It is that panel which ends the event.</summary>
public abstract class BaseEventFinishBehaviour : IEventFinishBehaviour
{
    [Inject] protected IEventModule EventModule { get; private set; } = null!;
    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] protected EventPanelShowProcessor Panels { get; private set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;

    public virtual void TryFinishEvent(EventStorageData data)
    {
        if (IsEventCompleted(data)) FinishEventAsCompleted(data);
        else if (IsEventExpired(data) || !IsEventInCalendarList(data) && Events.EnableEventCompletionWhenNotOnCalendar) FinishEventAsExpired(data);
    }

    public virtual void TryForceFinishEvent(EventStorageData data) { }

    protected abstract PopupStackData GetExpiredStackData(EventStorageData data);

    /// <summary>Null for events that stay until their time is up.</summary>
    protected virtual PopupStackData? GetCompletedStackData(EventStorageData data) => null;

    protected virtual bool IsEventCompleted(EventStorageData data) => data.IsEventCompleted() && GetCompletedStackData(data) is not null;
    protected virtual bool IsEventExpired(EventStorageData data) => data.IsEventExpired();

    protected virtual void FinishEventAsCompleted(EventStorageData data)
    {
        var prize = GetCompletedStackData(data)!;
        prize.NeedsNoRoom = true;
        Popups.AddPopupToStack(prize);
    }

    /// <summary>A book whose bundle is still being read has no panel yet, and ends at the next visit to the menu.</summary>
    protected virtual void FinishEventAsExpired(EventStorageData data)
    {
        if (GetExpiredStackData(data) is { PanelGuid: not "" } popup) Popups.AddPopupToStack(popup);
    }

    protected virtual bool IsEventInCalendarList(EventStorageData data)
    {
        if (Events.IsEventInCalendarList(data) || FirstStream.GetFirstStreamScheduleData(data.EventId) is not null) return true;
        var warning = $"The event {data.EventName}[FinishDate:{data.EndDateTime}] was completed ahead of time due to absence from the calendar. "
            + $"The number of events in the calendar: {Events.GetEventFromCalendarList().Count}";
        Log.Warning(warning);
        ProjectDebug.SendCrashlytics(warning);
        return false;
    }

    protected PopupStackData MainPanel(EventStorageData data, int priority) =>
        Panels.GetStackData(EEventResourcesType.EventPanel, new BaseEventPanelData(data.EventName, data.EventId), priority);

    protected PopupStackData FinishPanel(EventStorageData data, int priority) =>
        Panels.GetStackData(EEventResourcesType.EventFinishPanel, new BaseFinishEventPanelData(data.EventName, data.EventId), priority);
}
