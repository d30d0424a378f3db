using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Play.Timer;

[StoredAs("Zarnock.Play.LevelTimerStorageModel")]
public sealed class LevelTimerStorageModel : BinaryDataModel<LevelTimerStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>The time of a level, from 0 when there was none. It is not saved by this.</summary>
    public LevelTimerData GetTimerData(string levelId)
    {
        var timers = Data.m_levelTimers ??= [];
        if (!timers.TryGetValue(levelId, out var data)) timers[levelId] = data = new();
        return data;
    }

    public void RemoveTimerData(string levelId) => Data.m_levelTimers?.Remove(levelId);
}
