/*
 * Lets lessons depend on the player's progress and on settings that apply to them. Each condition
 * asks its injected provider or storage again whenever it is read, so its answer can change while
 * the game runs.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Features.Tutorials;

// Who the player is, and what they have learned.

public sealed class TutorialCompletedCondition(string tutorialId) : TutorialCondition
{
    [Inject] readonly TutorialStorageModel m_storageModel = null!;

    public override bool IsConditionHandled => m_storageModel.IsTutorialCompleted(tutorialId);
}

public sealed class TutorialNotCompletedCondition(string tutorialId) : TutorialCondition
{
    [Inject] readonly TutorialStorageModel m_storageModel = null!;

    /// <summary>
    /// The exact opposite of TutorialCompletedCondition for the same id, so a change to what counts
    /// as completed belongs in the storage model, where it reaches both.
    /// </summary>
    public override bool IsConditionHandled => !m_storageModel.IsTutorialCompleted(tutorialId);
}

public sealed class OtherTutorialNotRunningCondition : TutorialCondition
{
    [Inject] readonly TutorialManager m_tutorialManager = null!;

    public override bool IsConditionHandled => !m_tutorialManager.IsTutorialActive;
}

public sealed class TutorialIsOldUserCondition : TutorialCondition
{
    [Inject] readonly IUserVersionProvider m_userVersionProvider = null!;

    public override bool IsConditionHandled => !m_userVersionProvider.IsNewUserForVersion(2);
}

public sealed class TutorialWithSaveProgressCondition(bool withSaveProgress) : TutorialCondition
{
    [Inject] readonly TutorialRemoteConfig m_config = null!;

    /// <summary>
    /// Compares instead of just reading the setting, so false holds when saving is off.
    /// </summary>
    public override bool IsConditionHandled => m_config.SaveProgressOnTutorials == withSaveProgress;
}

public sealed class DailyTaskEnabledCondition : TutorialCondition
{
    [Inject] readonly DailyTaskProvider m_provider = null!;

    public override bool IsConditionHandled => m_provider.IsDailyTaskEnabledAndUnlocked;
}

/// <summary>Whoever has done as many as there are at a time has found out by themselves.</summary>
public sealed class DailyTasksAreNewCondition : TutorialCondition
{
    [Inject] readonly DailyTaskProvider m_provider = null!;

    /// <summary>
    /// If a tier had 3 tasks, 0 to 2 completed would hold and 3 would not. It doesn't ask whether
    /// daily tasks are unlocked; DailyTaskEnabledCondition does that.
    /// </summary>
    public override bool IsConditionHandled => m_provider.GetAllCompletedTasksCount() < DailyTaskProvider.TasksPerTier;
}
