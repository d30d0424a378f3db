using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyLifetimeController(
    SignalBus signals, EventsModuleDataProvider events, GameTime time, EventScheduleRemoteConfig schedule, ThematicForCurrencyEventStorageModel storage)
    : BaseEventLifetimeController(signals, events, time)
{
    public bool IsActive => IsEventActiveReactive.CurrentValue;

    /// <summary>There is no level left to buy.</summary>
    public bool IsEventCompleted => ActiveEventStorageData?.IsAllCurrencyCollected ?? true;

    protected override bool IsAvailable => true;
    protected override EEventCategory EventCategory => EEventCategory.ThematicForCurrency;

    /// <summary>For a run whose bundle, and with it its category, came only after the game had started.</summary>
    public void Adopt(EventStorageData data)
    {
        if (!IsActive) InitializeActiveEvent(data);
    }

    protected override void InitializeActiveEvent(EventStorageData? data)
    {
        if (data is not null && schedule.GetEventById(data.EventId) is { } entry && entry.EventVersion != storage.Data.ConfigVersion)
            storage.SetCustomDataJson(entry.CustomData, entry.EventVersion);
        base.InitializeActiveEvent(data);
    }
}

/// <summary>One at a time: there is one wallet, and one list of prices.</summary>
public sealed class ThematicForCurrencyEventScheduleDataProvider(EventsModuleDataProvider events, ThematicForCurrencyRemoteDataProvider remoteData)
    : GatedEventScheduleDataProvider(EEventCategory.ThematicForCurrency)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListThematicForCurrency;

    protected override bool GetFirstAvailableEvent() => true;

    protected override bool IsAvailable() => base.IsAvailable()
        && !events.GetCurrentEvents().Concat(events.GetEventsListToStart()).Any(data => events.GetEventCategory(data.EventName) == EEventCategory.ThematicForCurrency);

    protected override bool IsAvailableEvent(EventScheduleData entry, DateTime now) =>
        remoteData.IsEventAvailable(entry.EventName) && base.IsAvailableEvent(entry, now);
}

public sealed class ThematicForCurrencyStartBehaviour(
    ThematicForCurrencyEventBundleLoaderController bundles, ThematicForCurrencyEventController books, ThematicForCurrencyEventStorageModel storage)
    : BaseBookStartBehaviour(bundles, books)
{
    protected override void OnEventHasStarted(EventScheduleData entry)
    {
        storage.SetCustomDataJson(entry.CustomData, entry.EventVersion);
        // What was bought in an earlier run pays for no level of this one.
        storage.SetLastPurchasedLevelNumber(0);
    }
}

public sealed class ThematicForCurrencyEventFinishBehaviour(
    ThematicForCurrencyEventBundleLoaderController bundles, ThematicForCurrencyEventController books,
    ThematicForCurrencyEventForceFinishProcess finishProcess, ThematicForCurrencyRemoteDataProvider remoteData) : BaseBookFinishBehaviour(bundles, books)
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (!remoteData.TryGetForcedFinishEventData(data.EventName, out var forced)) base.TryFinishEvent(data);
        else if (forced.QuietFinish) finishProcess.ForceFinishEvent(data, forced, Task.CompletedTask).Forget();
        else FinishEventAsExpired(data);
    }

    protected override void QuietFinishEvent(EventStorageData data) => finishProcess.Close(data);
}

public sealed class ThematicForCurrencyEventForceFinishProcess(
    ThematicForCurrencyEventController books, ThematicForCurrencyEventDirectoryCleaner directoryCleaner, ThematicForCurrencyEventLevelSaveCleaner saveCleaner)
    : BaseBookCloser(directoryCleaner, saveCleaner)
{
    /// <summary>The event is over at once.</summary>
    /// <param name="picturesSeen">Its files stay until then.</param>
    public async Task ForceFinishEvent(EventStorageData data, ForcedFinishEventData how, Task picturesSeen)
    {
        var (eventName, pictureIds) = (data.EventName, GetPictureIds(data));
        if (how.ClearPictures) pictureIds.ForEach(Collection.RemovePicture);
        else RecordEventSettings(eventName, pictureIds.Where(Collection.HasPicture));

        // While the run is known, so is the level whose save is to go.
        books.Storage.Open(eventName, data.EventId);
        if (how.ClearCache) SaveCleaner.TryClearSaveLevels(eventName);
        EventModule.FinishEvent(data.EventId, sendCompletedEvent: !data.IsCompleted);
        if (!how.ClearCache) return;

        await picturesSeen;
        DirectoryCleaner.ClearEventRootDirectory(eventName);
    }
}
