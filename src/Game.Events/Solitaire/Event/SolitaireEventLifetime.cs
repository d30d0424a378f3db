using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventScheduleDataProvider(SolitaireDataProvider dataProvider, ICompletedLevelsCountProvider completedLevels)
    : GatedEventScheduleDataProvider(EEventCategory.Solitaire)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListSolitaire;

    protected override bool IsAvailable() => base.IsAvailable() && completedLevels.GetCompletedLevelsCount() >= dataProvider.GetLevelToAvailable();

    protected override bool IsAvailableEvent(EventScheduleData entry, DateTime now) =>
        base.IsAvailableEvent(entry, now) && dataProvider.IsEventAvailable(entry.EventName);
}

public sealed class SolitaireEventStartBehaviour(SolitaireEventBundleLoaderController bundles, SolitaireEventController books)
    : BaseBookStartBehaviour(bundles, books);

/// <summary>The event ends when its time is up, or when the remote settings say so.</summary>
public sealed class SolitaireEventFinishBehaviour(
    SolitaireEventBundleLoaderController bundles, SolitaireEventController books, SolitaireDataProvider dataProvider, SolitaireEventForceFinishProcess process)
    : BaseBookFinishBehaviour(bundles, books)
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (dataProvider.GetForcedFinishEventData(data.EventName) is not { } forced) base.TryFinishEvent(data);
        else if (forced.QuietFinish) QuietFinishEvent(data);
        else FinishEventAsExpired(data);
    }

    protected override void QuietFinishEvent(EventStorageData data) => process.ForceFinishEvent(data);
}

/// <summary>Puts a book away, with as much of what it has brought as the remote settings ask.</summary>
public sealed class SolitaireEventForceFinishProcess(
    SolitaireEventDirectoryCleaner directoryCleaner, SolitaireEventLevelSaveCleaner saveCleaner, SolitaireDataProvider dataProvider)
    : BaseBookCloser(directoryCleaner, saveCleaner)
{
    public void ForceFinishEvent(EventStorageData data)
    {
        var (eventName, pictures) = (data.EventName, GetPictureIds(data));
        var orders = dataProvider.GetForcedFinishEventData(eventName) ?? new() { ClearCache = true };
        if (orders.ClearPictures) pictures.ForEach(Collection.RemovePicture);
        else RecordEventSettings(eventName, pictures.FindAll(Collection.HasPicture));
        if (orders.ClearCache)
        {
            // Before the event is finished: only its recorded settings know which levels it had.
            SaveCleaner.TryClearSaveLevels(eventName);
            if (orders.ClearPictures) DirectoryCleaner.ClearEventRootDirectory(eventName);
            else DirectoryCleaner.ClearEventDirectoryAfterFinish(eventName);
        }
        EventModule.FinishEvent(data.EventId, sendCompletedEvent: !data.IsCompleted);
    }
}

public sealed class SolitaireEventLevelSaveCleaner : BaseBookLevelSaveCleaner
{
    readonly SolitaireEventStorageModel m_storage;

    public SolitaireEventLevelSaveCleaner(SaveLevelsController saveLevels, SolitaireEventStorageModel storage, SolitaireRemoteEventLevelsLoader levels)
        : base(saveLevels, storage, levels) => m_storage = storage;

    public override void TryClearSaveLevels(string bundleId)
    {
        if (m_storage.HasBundleWithName(bundleId)) m_storage.Data.ClearHintsAndGifts();
        base.TryClearSaveLevels(bundleId);
    }
}
