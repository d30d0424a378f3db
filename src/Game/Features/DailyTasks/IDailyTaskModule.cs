using R3;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>
/// The player's day: three tiers of three tasks, and after them a secret level. The menu says when to go on to the next tier or day, so that
/// the player sees it happen.
/// </summary>
public interface IDailyTaskModule
{
    /// <summary>Seconds until midnight.</summary>
    ReadOnlyReactiveProperty<float> ResetCooldown { get; }

    /// <summary>Those of the current tier.</summary>
    bool IsAllTasksCompleted { get; }
    bool IsDailyCompleted { get; }
    bool NeedIncreaseTier { get; }
    bool NeedResetTasks { get; }

    /// <summary>Gives new ones when there are none.</summary>
    IReadOnlyList<BaseDailyTaskBehavior> GetCurrentTasks();

    /// <summary>Begins a new day, or else the next tier, if it is due.</summary>
    void TryGenerateNextTasks();
    void TryResetTasksByTime();

    /// <summary>Lets the counter catch up with the score.</summary>
    void UpdateIQDisplayCount();
    void SetUnlocked();
    string GetBonusLevelId();
}

/// <param name="CompletedTasksCount">Today.</param>
public sealed record DailyTaskCompletedSignal(int CompletedTasksCount);

/// <summary>The tasks, or their progress, have changed while the menu may be open.</summary>
public sealed record DailyTasksUpdatedSignal;

public sealed record DailyTaskProgressUpdatedSignal;

/// <summary>The lock on the menu begins to open, and is gone.</summary>
public sealed record DailyTaskLockAnimationStartedSignal;

public sealed record DailyTaskLockAnimationEndSignal;
