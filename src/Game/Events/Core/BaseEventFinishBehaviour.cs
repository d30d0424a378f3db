using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

public interface IEventFinishBehaviour
{
    void TryFinishEvent(EventStorageData data);
    void TryForceFinishEvent(EventStorageData data);

    /// <summary>Something is won that the player has not taken yet.</summary>
    bool HasPrize(EventStorageData data);

    /// <summary>Ends an event that is over without a panel. What was won in it stays the player's.</summary>
    void PutAway(EventStorageData data);

    /// <summary>How far the player came, in a word.</summary>
    string Describe(EventStorageData data);
}

/// <summary>
/// Puts the last panel of an event among the popups of the menu. It is that panel which ends the event. One that owes nothing ends without a word where
/// the player has had no part in it, or the next of its kind has begun.
/// </summary>
public abstract class BaseEventFinishBehaviour : IEventFinishBehaviour
{
    /// <summary>Above that of all news.</summary>
    const int PrizePriority = 95;

    [Inject] protected IEventModule EventModule { get; private set; } = null!;
    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] protected EventPanelShowProcessor Panels { get; private set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;
    [Inject] EventFarewells Farewells { get; set; } = null!;

    public virtual void TryFinishEvent(EventStorageData data)
    {
        if (IsEventCompleted(data)) FinishEventAsCompleted(data);
        else if (IsEventExpired(data) || !IsEventInCalendarList(data) && Events.EnableEventCompletionWhenNotOnCalendar) FinishEventAsExpired(data);
    }

    public virtual void TryForceFinishEvent(EventStorageData data) { }

    public bool HasPrize(EventStorageData data) => IsEventCompleted(data);

    public virtual void PutAway(EventStorageData data)
    {
        RemoveInvitation(data);
        EventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
    }

    public virtual string Describe(EventStorageData data) => Terms.Translate("Progress NM", data.GetCurrentCurrencyCount(), data.FinalMaxCurrency);

    protected abstract PopupStackData GetExpiredStackData(EventStorageData data);

    /// <summary>Null for events that stay until their time is up.</summary>
    protected virtual PopupStackData? GetCompletedStackData(EventStorageData data) => null;

    protected virtual bool HasTakenPart(EventStorageData data) => data.AllCollectedCurrency > 0 || data.GetCurrentCurrencyCount() > 0;
    protected virtual bool IsEventCompleted(EventStorageData data) => data.IsEventCompleted() && GetCompletedStackData(data) is not null;
    protected virtual bool IsEventExpired(EventStorageData data) => data.IsEventExpired();

    protected virtual void FinishEventAsCompleted(EventStorageData data)
    {
        // Nobody is invited to what they have won.
        if (data.IsFirstStart && HasPrize(data))
        {
            RemoveInvitation(data);
            EventModule.AnnounceEvent(data.EventId);
        }
        var popup = GetCompletedStackData(data)!;
        // News may lead on into a level, and what was won would wait until after that.
        if (HasPrize(data)) (popup.IgnorePriority, popup.IgnoreSizeLimit, popup.Priority) = (true, true, Math.Max(popup.Priority, PrizePriority));
        AddUrgent(popup);
    }

    /// <summary>A book whose bundle is still being read has no panel yet, and ends at the next visit to the menu.</summary>
    protected virtual void FinishEventAsExpired(EventStorageData data)
    {
        if (IsBeingTold(data)) return;
        var popup = GetExpiredStackData(data);
        if (!HasTakenPart(data) || Events.IsNextRunOn(data)) PutAway(data);
        else if (popup.PanelGuid != "") Farewells.Add(data, popup);
    }

    /// <summary>Whoever was looking at it when the time was up is told at once.</summary>
    protected bool IsBeingTold(EventStorageData data) => Popups.IsAsked(GetExpiredStackData(data).PanelGuid);

    protected void AddUrgent(PopupStackData popup)
    {
        popup.NeedsNoRoom = popup.IgnoreCooldown = true;
        Popups.AddPopupToStack(popup);
    }

    protected virtual bool IsEventInCalendarList(EventStorageData data)
    {
        if (Events.IsEventInCalendarList(data)) return true;
        var warning = $"The event {data.EventName}[FinishDate:{data.EndDateTime}] was completed ahead of time due to absence from the calendar. "
            + $"The number of events in the calendar: {Events.GetEventFromCalendarList().Count}";
        Log.Warning(warning);
        ProjectDebug.SendCrashlytics(warning);
        return false;
    }

    /// <summary>Left among the menu's popups, it would take the place of the next.</summary>
    protected void RemoveInvitation(EventStorageData data) => Panels.RemoveFromStack(data.EventName, EEventResourcesType.EventNotificationPanel);

    protected PopupStackData MainPanel(EventStorageData data, int priority) =>
        Panels.GetStackData(EEventResourcesType.EventPanel, new BaseEventPanelData(data.EventName, data.EventId), priority);

    protected PopupStackData FinishPanel(EventStorageData data, int priority = 0) =>
        Panels.GetStackData(EEventResourcesType.EventFinishPanel, new BaseFinishEventPanelData(data.EventName, data.EventId), priority);
}
