using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Shared;

/// <summary>Puts a book away for good. The pictures that were won stay in the collection, with their titles.</summary>
public abstract class BaseBookCloser(BaseBookDirectoryCleaner directoryCleaner, BaseBookLevelSaveCleaner saveCleaner)
{
    [Inject] protected IEventModule EventModule { get; private set; } = null!;
    [Inject] protected CollectionController Collection { get; private set; } = null!;
    [Inject] RewardEventController Rewards { get; set; } = null!;
    [Inject] EventBundleLocalRecorder Recorder { get; set; } = null!;
    [Inject(Optional = true)] IAlbumThematicEventRewardProvider? AlbumRewards { get; set; }
    [Inject] RewardApplyBehaviourFactory Behaviours { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    protected BaseBookDirectoryCleaner DirectoryCleaner => directoryCleaner;
    protected BaseBookLevelSaveCleaner SaveCleaner => saveCleaner;

    /// <summary>The last level of a chapter may have been won without another look at the book.</summary>
    /// <returns>The pictures that the player keeps, those of earlier runs included.</returns>
    public List<string> GiveOutstanding(EventStorageData data, ThematicsEventLevelInfoData book)
    {
        var (seen, full) = (book.GetFullChaptersCount(data.CurrentCurrency), book.GetFullChaptersCount(data.GetCurrentCurrencyCount()));
        var pictures = GetPictureIds(data);
        foreach (var id in pictures.Take(full).Where(id => !Collection.HasPicture(id)))
            Collection.SaveCollectionPicture(new() { PictureId = id, ReceiveDate = Time.UtcNow, EventYear = data.StartDateTime.Year });
        for (var chapter = seen; chapter < full; chapter++)
            if (AlbumRewards?.GiveAlbumRewardForThematicEvent(chapter, data.EventName) is { } pack) Behaviours.OpenPack(pack).Forget();
        return pictures.FindAll(Collection.HasPicture);
    }

    public void Close(EventStorageData data)
    {
        if (GetPictureIds(data).FindAll(Collection.HasPicture) is { Count: > 0 } won) RecordEventSettings(data.EventName, won);
        directoryCleaner.ClearEventDirectoryAfterFinish(data.EventName);
        saveCleaner.TryClearSaveLevels(data.EventName);
        EventModule.FinishEvent(data.EventId, sendCompletedEvent: !data.IsCompleted);
    }

    /// <summary>In the order of the chapters.</summary>
    public List<string> GetPictureIds(EventStorageData data) => Rewards.GetReward(data.EventName, data.RewardConfigId)?.GetPictureIds() ?? [];

    protected void RecordEventSettings(string eventName, IEnumerable<string> pictureIds)
    {
        Recorder.RecordThematicsEventSettings(directoryCleaner.Provider.GetEventCategory(), eventName);
        Recorder.RecordThematicsEventCollectionPicture(eventName, pictureIds);
        Recorder.RecordThematicsEventLocalization(directoryCleaner.Provider.GetLocalPathToLocalization(eventName));
    }
}
