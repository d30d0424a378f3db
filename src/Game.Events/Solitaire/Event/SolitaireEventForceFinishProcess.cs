using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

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
