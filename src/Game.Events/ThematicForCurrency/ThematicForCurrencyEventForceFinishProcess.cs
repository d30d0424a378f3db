using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.ThematicForCurrency;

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
