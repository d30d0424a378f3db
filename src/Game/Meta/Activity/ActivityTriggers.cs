using Zarnock.Engine.Composition;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Meta;

public sealed class BoosterUseActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    const string HintName = "hint_letter";

    public void Initialize() => signalBus.Subscribe<BoosterUsedSignal>(OnBoosterUsed);
    public void DeInitialize() => signalBus.Unsubscribe<BoosterUsedSignal>(OnBoosterUsed);

    void OnBoosterUsed(BoosterUsedSignal signal)
    {
        if (signal.BoosterName == HintName) activityStorageModel.ChangeToday(activityStorageModel.Data.BoosterUseActivityDataList, day => day.Count++);
    }
}

public sealed class BoosterClaimActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    public void Initialize() => signalBus.Subscribe<HintClaimedSignal>(OnBoosterClaim);
    public void DeInitialize() => signalBus.Unsubscribe<HintClaimedSignal>(OnBoosterClaim);

    void OnBoosterClaim(HintClaimedSignal signal) =>
        activityStorageModel.ChangeToday(activityStorageModel.Data.BoosterClaimActivityDataList, day => day.Count += signal.Count);
}

public sealed class ReviveUseActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    public void Initialize() => signalBus.Subscribe<LevelReviveSignal>(OnReviveUsed);
    public void DeInitialize() => signalBus.Unsubscribe<LevelReviveSignal>(OnReviveUsed);

    void OnReviveUsed() => activityStorageModel.ChangeToday(activityStorageModel.Data.ReviveUseActivityDataList, day => day.Count++);
}

public sealed class LevelPassedActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    public void Initialize() => signalBus.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
    public void DeInitialize() => signalBus.Unsubscribe<LevelCompletedSignal>(OnLevelCompleted);

    void OnLevelCompleted(LevelCompletedSignal signal) => activityStorageModel.ChangeToday(activityStorageModel.Data.LevelPassedActivityDataList, day =>
    {
        day.LevelMode = signal.LevelMode;
        day.Count++;
    }, day => day.LevelMode == signal.LevelMode);
}

/// <summary>A level that is revived was not lost after all.</summary>
public sealed class LevelFailedActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    public void Initialize()
    {
        signalBus.Subscribe<LevelFailedSignal>(OnLevelFailed);
        signalBus.Subscribe<LevelReviveSignal>(OnLevelRevive);
    }

    public void DeInitialize()
    {
        signalBus.Unsubscribe<LevelFailedSignal>(OnLevelFailed);
        signalBus.Unsubscribe<LevelReviveSignal>(OnLevelRevive);
    }

    void OnLevelFailed() => activityStorageModel.ChangeToday(activityStorageModel.Data.LevelFailedActivityDataList, day => day.Count++);
    void OnLevelRevive() => activityStorageModel.ChangeToday(activityStorageModel.Data.LevelFailedActivityDataList, day => day.Count--);
}
