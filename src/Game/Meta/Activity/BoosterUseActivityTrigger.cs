/*
 * Counts one use in today's record for each used booster that is the letter hint, once
 * UserActivityModule has called Initialize.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Meta;

public sealed class BoosterUseActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    const string HintName = "hint_letter";

    public void Initialize() => signalBus.Subscribe<BoosterUsedSignal>(OnBoosterUsed);

    void OnBoosterUsed(BoosterUsedSignal signal)
    {
        // Other boosters raise the same signal and must not count here.
        if (signal.BoosterName == HintName) activityStorageModel.ChangeToday(activityStorageModel.Data.BoosterUseActivityDataList, day => day.Count++);
    }
}
