using Zarnock.Engine;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Shared;

public abstract class BaseBookLevelSaveCleaner(LevelRecords levelRecords, IBookStorageModel storage, BaseBookLevelsLoader levels)
{
    public virtual void TryClearSaveLevels(string bundleId)
    {
        // The loader knows only the level of the current book, which may be another that goes on.
        if (storage.Books.CurrentLevelsBundle.Value == bundleId) Log.Try(RemoveLevelSave);
        storage.Books.ClearProgressData(bundleId);
        storage.Save();
    }

    void RemoveLevelSave()
    {
        if (levels.GetLevelData() is { } level) levelRecords.Forget(level.GetLevelId());
    }
}
