using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Rewards;

/// <summary>A level keeps its boosters while it can be taken up again.</summary>
public sealed class LevelBoosterLevelStateListener(LevelBoosterCore levelBoosterCore, GameBoosterStorageModel storageModel, SignalBus signalBus) : IInitializable, ILateDisposable
{
    readonly CompositeDisposable m_subscriptions = [];

    public void Initialize()
    {
        signalBus.Listen<LevelCompletedSignal>(m_subscriptions, signal => End(signal.LevelId));
        signalBus.Listen<LevelFailedSignal>(m_subscriptions, signal => SetFailed(signal.LevelId, true));
        signalBus.Listen<LevelReviveSignal>(m_subscriptions, signal => SetFailed(signal.LevelId, false));
        signalBus.Listen<LevelExitSignal>(m_subscriptions, _ => levelBoosterCore.SetLevelData(null));
        signalBus.Listen<LevelEndSignal>(m_subscriptions, signal =>
        {
            if (!signal.IsWin) End(signal.LevelId);
        });
        signalBus.Listen<LevelSaveClearSignal>(m_subscriptions, signal =>
        {
            if (!signal.IsWin) Forget(signal.LevelId);
        });
    }

    public void LateDispose() => m_subscriptions.Dispose();

    void End(string levelId)
    {
        levelBoosterCore.SetLevelData(null);
        Forget(levelId);
    }

    void Forget(string levelId)
    {
        if (storageModel.Data.ActivatedBoosters.Remove(levelId) | storageModel.Data.FailedLevelsList.Remove(levelId)) storageModel.Save();
    }

    void SetFailed(string levelId, bool isFailed)
    {
        storageModel.Data.FailedLevelsList.Remove(levelId);
        if (isFailed) storageModel.Data.FailedLevelsList.Add(levelId);
        storageModel.Save();
    }
}
