/*
 * Follows the signals of a level to decide when its stored boosters go: completing or losing it
 * for good drops them, while failing only marks the level until a revive clears the mark.
 * LevelBoosterCore.PostLoadInit drops the boosters of levels still marked at the next load.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Rewards;

/// <summary>A level keeps its boosters while it can be taken up again.</summary>
public sealed class LevelBoosterLevelStateListener(LevelBoosterCore levelBoosterCore, GameBoosterStorageModel storageModel, SignalBus signalBus) : IInitializable
{
    public void Initialize()
    {
        signalBus.Subscribe<LevelCompletedSignal>(signal => End(signal.LevelId));
        signalBus.Subscribe<LevelFailedSignal>(signal => SetFailed(signal.LevelId, true));
        signalBus.Subscribe<LevelReviveSignal>(signal => SetFailed(signal.LevelId, false));
        // Leaving only unsets the current level; its records stay for a return.
        signalBus.Subscribe<LevelExitSignal>(_ => levelBoosterCore.SetLevelData(null));
        signalBus.Subscribe<LevelEndSignal>(signal =>
        {
            if (!signal.IsWin) End(signal.LevelId);
        });
        signalBus.Subscribe<LevelSaveClearSignal>(signal =>
        {
            if (!signal.IsWin) Forget(signal.LevelId);
        });
    }

    void End(string levelId)
    {
        levelBoosterCore.SetLevelData(null);
        Forget(levelId);
    }

    void Forget(string levelId)
    {
        // The single | runs both removals; with || the second would be skipped whenever the first
        // succeeded.
        if (storageModel.Data.ActivatedBoosters.Remove(levelId) | storageModel.Data.FailedLevelsList.Remove(levelId)) storageModel.Save();
    }

    void SetFailed(string levelId, bool isFailed)
    {
        // Removing first keeps a level that fails repeatedly in the list only once.
        storageModel.Data.FailedLevelsList.Remove(levelId);
        if (isFailed) storageModel.Data.FailedLevelsList.Add(levelId);
        storageModel.Save();
    }
}
