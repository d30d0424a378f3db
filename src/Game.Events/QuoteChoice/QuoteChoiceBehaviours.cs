/*
 * Decides when a run of the event is offered, started and ended. The schedule provider is
 * available only while the module is and no run is active. The start behaviour stores the entry's
 * custom data, sees to the content and writes the event id before the shared start. The remote
 * config can end a run early: the finish behaviour does so with or without a panel, and the
 * lifetime controller disposes of a run that is to end quietly instead of setting it up.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>One run at a time.</summary>
public sealed class QuoteChoiceScheduleDataProvider(QuoteChoiceDataProvider provider, EventsModuleDataProvider events)
    : BaseEventScheduleDataProvider(EEventCategory.QuoteChoice)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListQuoteChoice;
    protected override bool IsAvailable() => provider.IsModuleAvailable && !events.IsAnyEventActive(EEventCategory.QuoteChoice);
}

/// <summary>A run is announced once its content is there.</summary>
public sealed class QuoteChoiceStartBehaviour(QuoteChoiceDataProvider provider, QuoteChoiceStorageModel storage, QuoteChoiceContentLoader content)
    : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (TryPrepare(entry)) base.TryStartEvent(entry);
    }

    public override void TryStartForceEvent(EventScheduleData entry, bool isDebug)
    {
        if (TryPrepare(entry)) base.TryStartForceEvent(entry, isDebug);
    }

    public override void TryStartCachedEvent(EventStorageData data)
    {
        // A cached run that can't start any more is removed. One that only lacks its content is
        // left as it is, and the check itself has asked for the load, so a later call can start
        // it.
        if (!provider.IsModuleAvailable || !IsCachedEventCanStart(data)) RemoveCachedEvent(data);
        else if (IsContentLoaded()) base.TryStartCachedEvent(data);
    }

    protected override int GetPriority() => QuoteChoiceConstants.EventPanelPriority;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => IsContentLoaded();

    /// <summary>Its sayings are all that it gives.</summary>
    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }

    protected override void StartEvent(EventScheduleData entry, string rewardId, bool ignorePopupStack, bool isDebug)
    {
        // The id is written before the shared start, so it is already in storage when that start
        // runs.
        storage.Data.CurrentEventId = entry.EventId;
        storage.Save();
        base.StartEvent(entry, rewardId, ignorePopupStack, isDebug);
    }

    bool TryPrepare(EventScheduleData entry)
    {
        if (!provider.IsModuleAvailable) return false;

        storage.SetCustomDataJson(entry.CustomData);
        return true;
    }

    bool IsContentLoaded()
    {
        // The state is read again after the call, since the load may be done at once; otherwise
        // this gives false and the caller has to ask again later.
        if (!content.IsContentLoadedReactiveProperty.CurrentValue) content.TryLoadContent();
        return content.IsContentLoadedReactiveProperty.CurrentValue;
    }
}

public sealed class QuoteChoiceFinishBehaviour(QuoteChoiceRemoteConfig config, QuoteChoiceEventController controller) : BaseEventFinishBehaviour
{
    const int Priority = QuoteChoiceConstants.EventPanelPriority + 1;

    public override void TryFinishEvent(EventStorageData data)
    {
        // Without ForceFinish the shared rules decide. ForceFinish alone ends the run as expired;
        // together with QuietFinish it ends the run directly.
        if (!config.ForceFinishEventData.ForceFinish) base.TryFinishEvent(data);
        else if (!config.ForceFinishEventData.QuietFinish) FinishEventAsExpired(data);
        else FinishQuietly(data);
    }

    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, Priority);
    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, Priority);

    void FinishQuietly(EventStorageData data)
    {
        // Clearing goes first: finishing the event has the next run's content fetched, and a
        // release after that could take the new content away.
        controller.ClearEvent(releaseAddressableContent: true);
        EventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
    }
}

public sealed class QuoteChoiceLifetimeController(SignalBus signals, EventsModuleDataProvider events, GameTime time, QuoteChoiceRemoteConfig config)
    : BaseEventLifetimeController(signals, events, time)
{
    protected override bool IsAvailable => true;
    protected override EEventCategory EventCategory => EEventCategory.QuoteChoice;

    protected override void InitializeActiveEvent(EventStorageData? data)
    {
        // Only a run that exists and is to end quietly is disposed of; null goes to the base like
        // any other case.
        if (data is not null && config.ForceFinishEventData is { ForceFinish: true, QuietFinish: true }) DisposeActiveEvent(data.EventId);
        else base.InitializeActiveEvent(data);
    }
}
