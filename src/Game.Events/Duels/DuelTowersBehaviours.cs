/*
 * Decides when a duel run may begin, resume and end. The schedule offers an entry only while the
 * module is available and no duel is active. The start behaviour checks this again, stores the
 * entry's custom data, and begins the run in storage before the base class starts the event.
 * Cached starts, forced starts and the completed finish also wait for the content loader to be
 * ready. The finish follows the remote force-finish settings: the usual way, as expired, or
 * quietly with assets and stored data cleared.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersLifetimeController(SignalBus signals, EventsModuleDataProvider events, GameTime time, DuelTowersRemoteConfig config)
    : BaseEventLifetimeController(signals, events, time)
{
    protected override bool IsAvailable => true;
    protected override EEventCategory EventCategory => EEventCategory.DuelTowers;

    protected override void InitializeActiveEvent(EventStorageData? data)
    {
        // Only both flags together drop the stored run here. With ForceFinish alone the run is
        // still initialized, so that the finish behaviour can end it as expired. Null data goes to
        // the base class, too.
        if (data is not null && config.ForceFinishEventData is { ForceFinish: true, QuietFinish: true }) DisposeActiveEvent(data.EventId);
        else base.InitializeActiveEvent(data);
    }
}

/// <summary>One run at a time, for players who have come far enough.</summary>
public sealed class DuelTowersScheduleDataProvider(DuelTowersDataProvider dataProvider, EventsModuleDataProvider events)
    : GatedEventScheduleDataProvider(EEventCategory.DuelTowers)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListDuelTowers;

    protected override bool GetFirstAvailableEvent() => true;

    protected override bool IsAvailable() =>
        dataProvider.IsModuleAvailable && !events.IsAnyEventActive(EEventCategory.DuelTowers) && base.IsAvailable();
}

/// <summary>A run is announced once its towers are on the device: they tell its goal.</summary>
public sealed class DuelTowersStartBehaviour(DuelTowersDataProvider dataProvider, DuelTowersStorageModel storage, DuelTowersContentLoader contentLoader)
    : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (TryPrepare(entry)) base.TryStartEvent(entry);
    }

    public override void TryStartForceEvent(EventScheduleData entry, bool isDebug)
    {
        // TryPrepare comes first, so a refused entry doesn't request content. If the towers aren't
        // loaded yet, the check only begins the load, and the forced start has to be tried again
        // later.
        if (TryPrepare(entry) && IsResourcesLoaded(entry, "")) base.TryStartForceEvent(entry, isDebug);
    }

    public override void TryStartCachedEvent(EventStorageData data)
    {
        // There are three outcomes. A run that can't go on loses both its cache entry and its
        // stored progress, so neither is left without the other. A run whose towers are loaded
        // starts. Otherwise only the load is requested and the cache stays, so a later call can
        // resume the run.
        if (!dataProvider.IsModuleAvailable || !IsCachedEventCanStart(data))
        {
            RemoveCachedEvent(data);
            storage.ResetAllData();
        }
        else if (contentLoader.IsReady) base.TryStartCachedEvent(data);
        else contentLoader.TryLoadContent();
    }

    protected override int GetPriority() => DuelTowersConstants.EventPanelPriority;

    /// <summary>The calendar names the rewards itself.</summary>
    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }

    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId)
    {
        // Asking has a side effect: a negative answer also requests the content, so that a later
        // try can succeed.
        if (contentLoader.IsReady) return true;
        contentLoader.TryLoadContent();
        return false;
    }

    protected override void StartEvent(EventScheduleData entry, string rewardId, bool ignorePopupStack, bool isDebug)
    {
        // Storage must be on this run before the base class starts the event, since the rules are
        // looked up by the event id that storage holds.
        storage.BeginRun(entry.EventId);
        base.StartEvent(entry, rewardId, ignorePopupStack, isDebug);
    }

    bool TryPrepare(EventScheduleData entry)
    {
        // A refusal comes before anything is written, so the custom data of a duel that is still
        // active isn't replaced by that of another entry.
        if (!dataProvider.IsModuleAvailable || Events.IsAnyEventActive(EEventCategory.DuelTowers)) return false;
        storage.SetCustomDataJson(entry.CustomData ?? "");
        return true;
    }
}

public sealed class DuelTowersFinishBehaviour(DuelTowersDataProvider dataProvider, DuelTowersContentLoader contentLoader, DuelTowersStorageModel storage)
    : BaseEventFinishBehaviour
{
    const int Priority = 50;

    public override void TryFinishEvent(EventStorageData data)
    {
        // ForceFinish is tested first, so QuietFinish counts only when a finish is forced. Forced
        // and not quiet shows the run as expired; forced and quiet reaches the default branch.
        switch (dataProvider.GetForceFinishEventData())
        {
            case { ForceFinish: false }:
                base.TryFinishEvent(data);
                break;
            case { QuietFinish: false }:
                FinishEventAsExpired(data);
                break;
            default:
                // The quiet end shows no panel. The event id comes from the argument, so it is
                // still at hand after storage has been reset.
                contentLoader.ReleaseAllAssets(releaseAddressableContent: true);
                storage.ResetAllData();
                EventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
                break;
        }
    }

    /// <summary>The chest stands on the towers, and waits for them.</summary>
    protected override void FinishEventAsCompleted(EventStorageData data)
    {
        if (contentLoader.IsReady) base.FinishEventAsCompleted(data);
    }

    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, Priority);

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, Priority);
}
