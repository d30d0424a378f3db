/*
 * Counts claimed hints and used revives, each in today's record of its own list. Nothing is
 * counted until UserActivityModule calls Initialize, which subscribes the handlers; ChangeToday
 * then finds or creates the record and saves.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Meta;

public sealed class BoosterClaimActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    public void Initialize() => signalBus.Subscribe<HintClaimedSignal>(OnBoosterClaim);

    /// <summary>
    /// Adds the signal's own count, so one claim of 3 hints raises the day by 3.
    /// </summary>
    void OnBoosterClaim(HintClaimedSignal signal) =>
        activityStorageModel.ChangeToday(activityStorageModel.Data.BoosterClaimActivityDataList, day => day.Count += signal.Count);
}

public sealed class ReviveUseActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    public void Initialize() => signalBus.Subscribe<LevelReviveSignal>(OnReviveUsed);

    void OnReviveUsed() => activityStorageModel.ChangeToday(activityStorageModel.Data.ReviveUseActivityDataList, day => day.Count++);
}
