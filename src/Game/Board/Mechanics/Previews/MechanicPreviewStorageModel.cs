using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Board;

/// <summary>What is stored about the presentation of a mechanic.</summary>
public interface IMechanicPreviewStorage
{
    /// <summary>The player has seen it.</summary>
    bool IsAnnouncerShowed { get; set; }

    /// <summary>The levels in progress that have shown it.</summary>
    List<string> ShowedLevelsList { get; }
}

public interface IMechanicPreviewStorageModel
{
    /// <summary>The first time always; later once a level, if the mechanic is to be presented in every one.</summary>
    bool IsDue(string levelId, bool isForEveryLevel);
    void MarkShown(string levelId);

    /// <summary>The level is over: the next time it is a new one.</summary>
    void ClearSavedLevel(string levelId);
}

public abstract class MechanicPreviewStorageModel<T> : BinaryDataModel<T>, IMechanicPreviewStorageModel, IAutoBindDataModel, IAutoLoadDataModel
    where T : class, IMechanicPreviewStorage, new()
{
    public bool IsDue(string levelId, bool isForEveryLevel) =>
        !Data.IsAnnouncerShowed || isForEveryLevel && !Data.ShowedLevelsList.Contains(levelId);

    public void MarkShown(string levelId)
    {
        Data.IsAnnouncerShowed = true;
        if (!Data.ShowedLevelsList.Contains(levelId)) Data.ShowedLevelsList.Add(levelId);
        Save();
    }

    public void ClearSavedLevel(string levelId)
    {
        if (Data.ShowedLevelsList.Remove(levelId)) Save();
    }
}
