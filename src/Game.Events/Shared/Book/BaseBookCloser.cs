using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Shared;

/// <summary>Puts a book away for good. The pictures that were won stay in the collection, with their titles.</summary>
public abstract class BaseBookCloser(BaseBookDirectoryCleaner directoryCleaner, BaseBookLevelSaveCleaner saveCleaner)
{
    [Inject] protected IEventModule EventModule { get; private set; } = null!;
    [Inject] protected CollectionController Collection { get; private set; } = null!;
    [Inject] RewardEventController Rewards { get; set; } = null!;
    [Inject] EventBundleLocalRecorder Recorder { get; set; } = null!;

    protected BaseBookDirectoryCleaner DirectoryCleaner => directoryCleaner;
    protected BaseBookLevelSaveCleaner SaveCleaner => saveCleaner;

    public void Close(EventStorageData data)
    {
        if (GetPictureIds(data).FindAll(Collection.HasPicture) is { Count: > 0 } won) RecordEventSettings(data.EventName, won);
        directoryCleaner.ClearEventDirectoryAfterFinish(data.EventName);
        saveCleaner.TryClearSaveLevels(data.EventName);
        EventModule.FinishEvent(data.EventId, sendCompletedEvent: !data.IsCompleted);
    }

    /// <summary>In the order of the chapters.</summary>
    protected List<string> GetPictureIds(EventStorageData data) => Rewards.GetReward(data.EventName, data.RewardConfigId)?.GetPictureIds() ?? [];

    protected void RecordEventSettings(string eventName, IEnumerable<string> pictureIds)
    {
        Recorder.RecordThematicsEventSettings(directoryCleaner.Provider.GetEventCategory(), eventName);
        Recorder.RecordThematicsEventCollectionPicture(eventName, pictureIds);
        Recorder.RecordThematicsEventLocalization(directoryCleaner.Provider.GetLocalPathToLocalization(eventName));
    }
}
