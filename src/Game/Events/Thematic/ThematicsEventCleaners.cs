using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events;

public sealed class ThematicsEventDirectoryCleaner(ThematicsEventBundleLoaderProvider provider)
{
    /// <summary>The pictures stay: some are the player's now.</summary>
    public void ClearEventDirectoryAfterFinish(string eventName)
    {
        PellorFileSystemUtils.TryDeleteDirectory(provider.GetLocalPathToConfigs(eventName));
        PellorFileSystemUtils.TryDeleteDirectory(provider.GetLocalPathToCoreImages(eventName));
        PellorFileSystemUtils.TryDeleteFile(provider.GetLocalPathToArchive(eventName));
    }
}

public sealed class ThematicsEventLevelSaveCleaner(
    SaveLevelsController saveLevels, ThematicsEventStorageModel storage, ThematicsRemoteEventLevelsLoader levels)
{
    public void TryClearSaveLevels(string bundleId)
    {
        // The loader knows only the level of the current book, which may be another that goes on.
        if (storage.Data.CurrentLevelsBundle.Value == bundleId && levels.GetLevelData() is { } level) saveLevels.RemoveLevelData(level.GetLevelId());
        storage.Data.ClearProgressData(bundleId);
        storage.Save();
    }
}

/// <summary>Puts a book away for good. The pictures that were won stay in the collection, with their titles.</summary>
public sealed class ThematicsEventCloser(
    IEventModule eventModule, RewardEventController rewards, CollectionController collection, EventBundleLocalRecorder recorder,
    ThematicsEventBundleLoaderProvider bundles, ThematicsEventDirectoryCleaner directoryCleaner, ThematicsEventLevelSaveCleaner saveCleaner)
{
    public void Close(EventStorageData data)
    {
        var eventName = data.EventName;
        if (rewards.GetReward(eventName, data.RewardConfigId)?.GetPictureIds().FindAll(collection.HasPicture) is { Count: > 0 } won)
        {
            recorder.RecordThematicsEventSettings(EEventCategory.Thematic, eventName);
            recorder.RecordThematicsEventCollectionPicture(eventName, won);
            recorder.RecordThematicsEventLocalization(bundles.GetLocalPathToLocalization(eventName));
        }
        directoryCleaner.ClearEventDirectoryAfterFinish(eventName);
        saveCleaner.TryClearSaveLevels(eventName);
        eventModule.FinishEvent(data.EventId, sendCompletedEvent: !data.IsCompleted);
    }
}
