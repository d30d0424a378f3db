using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>
/// Prepares an event and puts its announcement among the popups of the menu. The event runs from the moment that this is shown, or from the first
/// level that is begun before.
/// </summary>
public abstract class BaseEventStartBehaviour : IEventStartBehaviour
{
    [Inject] protected EventsStorageModel Storage { get; private set; } = null!;
    [Inject] protected EventPanelShowProcessor Panels { get; private set; } = null!;
    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] IEventModule EventModule { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;
    [Inject] IPopupAllowance Allowance { get; set; } = null!;
    [Inject] EventsDateTimeValidator Dates { get; set; } = null!;
    [Inject] EventCurrencyProcessor CurrencyProcessor { get; set; } = null!;
    [Inject] RewardEventController Rewards { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    public virtual void TryStartEvent(EventScheduleData entry)
    {
        if (!IsNew(entry) || !HasRewardForEvent(entry, out var rewardId) || !IsResourcesLoaded(entry, rewardId)) return;
        StartEvent(entry, rewardId, ignorePopupStack: FirstStream.NeedShowUnlockWidget(entry.EventId), isDebug: false);
    }

    public virtual void Prepare(EventScheduleData entry) { }

    public virtual void TryStartForceEvent(EventScheduleData entry, bool isDebug)
    {
        if (!IsNew(entry) || !HasRewardForEvent(entry, out var rewardId)) return;
        // Asking has them fetched.
        IsResourcesLoaded(entry, rewardId);
        StartEvent(entry, rewardId, ignorePopupStack: true, isDebug);
    }

    public virtual void TryStartCachedEvent(EventStorageData data)
    {
        if (!IsCachedEventCanStart(data)) RemoveCachedEvent(data);
        // Just after a start of the game a book has no panel: its bundle, which names it, is still being read.
        else if (!Events.IsNextDay(data.EventId) && GetStartEventPopupData(data.EventId, data.EventName) is { PanelGuid: not "" } popup) Popups.AddPopupToStack(popup);
    }

    public void StartUnannounced(EventStorageData data)
    {
        if (IsCachedEventCanStart(data)) EventModule.StartEvent(data.EventId);
        else RemoveCachedEvent(data);
    }

    public void AnnounceNow(EventStorageData data)
    {
        if (!IsCachedEventCanStart(data)) RemoveCachedEvent(data);
        else if (GetStartEventPopupData(data.EventId, data.EventName) is { PanelGuid: not "" } popup) Panels.ForceShow(popup);
    }

    /// <summary>Among the popups of the menu: the higher, the earlier.</summary>
    protected abstract int GetPriority();

    /// <summary>Begins to fetch what is missing; the event is offered again.</summary>
    protected abstract bool IsResourcesLoaded(EventScheduleData entry, string rewardId);

    protected virtual bool IsCachedEventCanStart(EventStorageData data) =>
        data.EventName != "" && !data.IsEventExpired() && Events.IsEventInCalendarList(data)
        && !Events.GetCurrentEvents().Exists(running => running.EventName == data.EventName && running.EventId != data.EventId);

    /// <summary>The rewards are chosen once, however many attempts the start takes.</summary>
    protected virtual bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        var chosen = Storage.Data.EventRewardsDictionary;
        if (chosen.TryGetValue(entry.EventId, out rewardId!)) return true;
        if (!Rewards.TryGetRewardForEvent(entry.EventName, entry.PriorityAward, out rewardId)) return false;
        chosen[entry.EventId] = rewardId;
        Storage.Save();
        return true;
    }

    protected virtual void StartEvent(EventScheduleData entry, string rewardId, bool ignorePopupStack, bool isDebug)
    {
        if (entry.EventName == "") return;
        var stored = Storage.Data;
        stored.EventsToStart.Add(new()
        {
            EventId = entry.EventId,
            EventName = entry.EventName,
            StyleId = entry.StyleId ?? "",
            IsFirstStart = true,
            MaxCurrency = GetMaxCurrency(entry),
            FinalMaxCurrency = GetFinalMaxCurrency(entry),
            StartDateTime = Dates.GetStartDateTime(entry),
            EndDateTime = GetEndDateTime(entry),
            RewardConfigId = rewardId,
            IgnoreSchelude = isDebug || stored.ForceScheduleEventsList.Contains(entry),
            StartByDebug = ignorePopupStack,
        });
        if (stored.ForceScheduleEventsList.Find(forced => forced.EventId == entry.EventId) is { } done) stored.ForceScheduleEventsList.Remove(done);
        stored.EventRewardsDictionary.Remove(entry.EventId);
        Storage.Save();
        OnEventHasStarted(entry);
        ShowStartEventPanel(entry, ignorePopupStack);
        if (Events.GetEventsListToStart().Exists(data => data.EventId == entry.EventId)) Signals.TryFire(new EventIsWaitingSignal(entry.EventName, entry.EventId));
    }

    protected virtual void ShowStartEventPanel(EventScheduleData entry, bool ignorePopupStack)
    {
        if (!ignorePopupStack && Events.IsNextDay(entry.EventId)) return;
        var popup = GetStartEventPopupData(entry.EventId, entry.EventName);
        popup.IgnoreCooldown = ignorePopupStack;
        if (ignorePopupStack && Allowance.HasRoom) Panels.ForceShow(popup, isAsked: false);
        else Popups.AddPopupToStack(popup);
    }

    protected virtual int GetMaxCurrency(EventScheduleData entry) => CurrencyProcessor.GetStartMaxCurrency(entry);
    protected virtual int GetFinalMaxCurrency(EventScheduleData entry) => CurrencyProcessor.GetFinalMaxCurrency(entry);
    protected virtual DateTime GetEndDateTime(EventScheduleData entry) => Dates.GetEndDateTime(entry);
    protected virtual void OnEventHasStarted(EventScheduleData entry) { }

    /// <summary>The event's invitation, or its panel where it has none.</summary>
    protected virtual PopupStackData GetStartEventPopupData(string eventId, string eventName)
    {
        var invitation = Panels.GetStackData(EEventResourcesType.EventNotificationPanel, new EventStartNotificationPanelData(eventName, eventId), GetPriority());
        return invitation.PanelGuid != "" ? invitation : GetEventPanelData(eventId, eventName);
    }

    protected PopupStackData GetEventPanelData(string eventId, string eventName) =>
        Panels.GetStackData(EEventResourcesType.EventPanel, new BaseEventPanelData(eventName, eventId), GetPriority());

    protected void RemoveCachedEvent(EventStorageData data)
    {
        Panels.RemoveFromStack(data.EventName, EEventResourcesType.EventPanel, EEventResourcesType.EventNotificationPanel);
        if (Storage.Data.EventsToStart.Remove(data)) Storage.Save();
    }

    protected bool IsNew(EventScheduleData entry) => !Events.IsEventFinished(entry.EventId) && HasRoom(entry);

    /// <summary>Runs of one name share their progress, so that the second waits until the first is over.</summary>
    protected bool HasRoom(EventScheduleData entry) => !Storage.Data.IsEventStarted(entry.EventId)
        && !Events.GetCurrentEvents().Concat(Events.GetEventsListToStart()).Any(data => data.EventName == entry.EventName && !data.IsEventExpired());
}
