/*
 * Counts won levels per day and mode through ChangeToday, whose last argument picks the record of
 * the signal's mode.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Meta;

public sealed class LevelPassedActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    public void Initialize() => signalBus.Subscribe<LevelCompletedSignal>(OnLevelCompleted);

    void OnLevelCompleted(LevelCompletedSignal signal) => activityStorageModel.ChangeToday(activityStorageModel.Data.LevelPassedActivityDataList, day =>
    {
        // A new record starts with the default mode, so it must be set here.
        day.LevelMode = signal.LevelMode;
        day.Count++;
    }, day => day.LevelMode == signal.LevelMode);
}
