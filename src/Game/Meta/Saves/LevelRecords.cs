namespace Zarnock.Game.Meta;

/// <summary>All that is kept about a level in progress: its board, its time, what was found in it.</summary>
public sealed class LevelRecords(IAnalyticsEventClearParametersProvider[] records, List<ILevelSaveListener> listeners)
{
    /// <summary>The level will begin anew. Who removed only its board would count time and letters of the old one with those of the new.</summary>
    public void Forget(string levelId)
    {
        foreach (var record in records) record.ClearParameters(levelId);
        foreach (var listener in listeners) listener.Forget(levelId);
    }
}
