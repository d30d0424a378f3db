/*
 * Cleans the stored level times once and saves the result. A time stays only if its level was not
 * failed and has a save that is not completed.
 */
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Play.Timer;

/// <summary>Forgets the times of levels that will not be taken up again.</summary>
public sealed class LevelTimerPreLoadInit(LevelTimerStorageModel storageModel, SaveLevelsController saveLevelsController) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit()
    {
        if (storageModel.Data.m_levelTimers is null) ProjectDebug.SendCrashlytics("[LevelTimerPreLoadInit] m_levelTimers = null!");
        // The pattern also turns down a null save, so a time without a saved level goes too.
        storageModel.Data.m_levelTimers = (storageModel.Data.m_levelTimers ?? [])
            .Where(timer => !timer.Value.LevelFailed && saveLevelsController.GetSaveLevelData(timer.Key) is { IsCompleted: false })
            .ToDictionary();
        storageModel.Save();
    }
}
