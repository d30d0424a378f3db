using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>Follows a chain of runs, and begins the next when its time has come.</summary>
public sealed class AdaptiveChestEventController(
    AdaptiveChestStorageModel storage, AdaptiveChestEventProvider provider, SignalBus signals, EventsModuleDataProvider events,
    EventsStorageModel eventsStorage, GameTime time) : IPopupStackObserver, IEverySecondTickable, IRestartableEvent, IInitializable, ILateDisposable
{
    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>The menu has been shown: the saves and the calendar are there.</summary>
    bool m_isInitialized;

    public int StackPriority => 99;
    public string EventName => EventsConstants.EventsNames.AdaptiveChest;

    /// <summary>False while the player watches the wait being cut short.</summary>
    public bool IsAutoRestartActive { get; set; } = true;

    // Not in the constructor: they know all events that can be begun again.
    [Inject] IEventModule EventModule { get; set; } = null!;
    [Inject] EventStartProcessor StartProcessor { get; set; } = null!;
    [Inject] IPopupStackObservable PopupStack { get; set; } = null!;

    AdaptiveChestActivityData Chain => storage.ActivityData;

    /// <summary>The next run was asked for, and has not begun. One whose hours went by before the player came is asked for anew.</summary>
    bool IsRestartCalled =>
        events.GetEventToStartByName(EventName) is not null || eventsStorage.Data.ForceScheduleEventsList.Exists(entry => entry.EventName == EventName);

    public void Initialize()
    {
        PopupStack.AddObserver(this);
        signals.Listen<EventStartedSignal>(m_subscriptions, OnEventStarted);
        signals.Listen<EventFinishedSignal>(m_subscriptions, OnEventFinished);
    }

    public void LateDispose()
    {
        PopupStack.RemoveObserver(this);
        m_subscriptions.Dispose();
    }

    public bool CanRestart() => Chain.HasStarted && (!Chain.CanRestart || provider.IsWaitingForRestart);

    public Task UpdatePopupStack()
    {
        if (m_isInitialized) return Task.CompletedTask;
        m_isInitialized = true;

        // One whose time ran out while the player was away is kept: the clock may only be wrong for a while. The next season takes its place.
        if (Chain.CanRestart && !provider.IsEventEnabled)
        {
            Chain.CanRestart = Chain.HasStarted = false;
            storage.Save();
        }
        TryRestartEvent(force: true);
        return Task.CompletedTask;
    }

    public void EverySecondTick()
    {
        if (m_isInitialized && IsAutoRestartActive) TryRestartEvent(force: false);
    }

    /// <param name="force">Its panel doesn't wait for its turn among the popups.</param>
    public void TryRestartEvent(bool force)
    {
        if (!provider.IsReadyForRestart() || !force && IsRestartCalled) return;
        Chain.IsPlayerWin = false;
        storage.Save();
        var entry = provider.GetScheduleDataForRestart(provider.FirstRun!);
        if (force) StartProcessor.ForceStartEvent(entry, isDebug: false);
        else EventModule.AddForceStartEvent(entry);
    }

    /// <summary>Notes how the present run ends, and whether another follows. The first word counts.</summary>
    public void EndRun(bool isPlayerWin)
    {
        if (!Chain.HasStarted || Chain.CanRestart) return;
        var delay = provider.Rules.RestartDelay;
        Chain.CanRestart = Chain.HasStarted = provider.CanRestartEvent(delay);
        (Chain.IsPlayerWin, Chain.RestartDate) = (isPlayerWin, TimeExtensions.GetTimestampFromDate(time.UtcNow.AddMinutes(delay)));
        storage.Save();
    }

    void OnEventStarted(EventStartedSignal signal)
    {
        if (events.GetEventCategory(signal.EventName) != EEventCategory.AdaptiveChest) return;
        var now = TimeExtensions.GetTimestampFromDate(time.UtcNow);
        if (signal.EventId == provider.GetEventIdForRestart())
        {
            Chain.RestartDate = now;
        }
        else
        {
            storage.Data.ActivityData = new() { StartId = signal.EventId, StartName = signal.EventName, ActivityStartDate = now };
            EventModule.RemoveForceStartEvents(EventName);
        }
        (storage.Data.CurrentEventId, Chain.HasStarted, Chain.CanRestart) = (signal.EventId, true, false);
        Chain.ActivityCount++;
        storage.Save();
    }

    void OnEventFinished(EventFinishedSignal signal)
    {
        if (events.GetEventCategory(signal.EventName) != EEventCategory.AdaptiveChest) return;
        EndRun(isPlayerWin: false);
        storage.ResetData();
        storage.Save();
    }
}
