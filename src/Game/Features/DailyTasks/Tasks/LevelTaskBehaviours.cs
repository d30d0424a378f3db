/*
 * Turns LevelCompletedSignal into progress on daily tasks. Most variants derive from
 * CompleteLevelsTaskBehavior and narrow it by overriding Counts, which looks at the mode, mistakes
 * or attempts in the signal. The timed task has its own data type, so it goes straight to the
 * generic base.
 */
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.DailyTasks;

// The tasks that count solved levels.

public class CompleteLevelsTaskBehavior : BaseDailyTaskBehavior<BaseDailyTaskData, LevelCompletedSignal>
{
    public override string GetAnalyticsId() => $"{MaxCount}_any_levels";
}

public sealed class CompleteEndlessLevelsTaskBehaviour : CompleteLevelsTaskBehavior
{
    public override string GetAnalyticsId() => $"{MaxCount}_endless_levels";

    protected override bool Counts(LevelCompletedSignal signal) => signal.LevelMode == ELevelMode.Endless;
}

public sealed class CompleteMonthlyLevelsTaskBehaviour(MonthlyEventAvailableProvider availableProvider, MonthlyLevelBundleProvider bundleProvider) : CompleteLevelsTaskBehavior
{
    public override string GetAnalyticsId() => $"{MaxCount}_monthly_levels";

    /// <summary>
    /// Without enough unsolved monthly levels the task could not be finished, so it is not drawn.
    /// The count is asked for only when the event is available.
    /// </summary>
    public override bool CanRunTask() => availableProvider.IsAvailable() && bundleProvider.GetUncompletedLevelsCount() >= MaxCount;

    protected override bool Counts(LevelCompletedSignal signal) => signal.LevelMode == ELevelMode.MonthlyEvent;
}

public sealed class CompleteLevelsWithoutMistakesTaskBehaviour : CompleteLevelsTaskBehavior
{
    public override string GetAnalyticsId() => $"{MaxCount}_levels_no_mistakes";

    protected override bool Counts(LevelCompletedSignal signal) => signal.MistakesCount == 0;
}

public sealed class CompleteLevelsWithFirstTryTaskBehavior : CompleteLevelsTaskBehavior
{
    public override string GetAnalyticsId() => $"{MaxCount}_levels_first_attempt";

    /// <summary>
    /// Both 0 and 1 pass, so a level whose attempts were not counted up still qualifies.
    /// </summary>
    protected override bool Counts(LevelCompletedSignal signal) => signal.AttemptsCount <= 1;
}

public sealed class CompleteLevelsWithTimeTaskBehavior : BaseDailyTaskBehavior<CompleteLevelsWithTimeTaskData, LevelCompletedSignal>
{
    public override string GetAnalyticsId() => $"{MaxCount}_levels_by_time_{CurrentData.Minutes}";

    /// <summary>
    /// Minutes are turned into seconds and the limit itself counts: with 5 minutes, 300 passes and
    /// 301 does not.
    /// </summary>
    protected override bool Counts(LevelCompletedSignal signal) => signal.Time <= CurrentData.Minutes * 60;

    protected override object[] GetDescriptionFormatElements() => [CurrentData.Minutes];
}
