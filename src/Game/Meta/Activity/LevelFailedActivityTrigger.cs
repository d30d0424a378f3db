/*
 * Keeps today's number of lost levels: a loss adds one and a revive takes one back, both through
 * ChangeToday, which saves.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Meta;

/// <summary>A level that is revived was not lost after all.</summary>
public sealed class LevelFailedActivityTrigger(SignalBus signalBus, UserActivityStorageModel activityStorageModel) : IUserActivityTrigger
{
    public void Initialize()
    {
        signalBus.Subscribe<LevelFailedSignal>(OnLevelFailed);
        signalBus.Subscribe<LevelReviveSignal>(OnLevelRevive);
    }

    void OnLevelFailed(LevelFailedSignal signal)
    {
        if (!signal.IsKnown) activityStorageModel.ChangeToday(activityStorageModel.Data.LevelFailedActivityDataList, day => day.Count++);
    }

    /// <summary>
    /// A lone loss goes from 1 to 0 here, and ChangeToday then removes the record.
    /// </summary>
    void OnLevelRevive() => activityStorageModel.ChangeToday(activityStorageModel.Data.LevelFailedActivityDataList, day => day.Count--);
}
