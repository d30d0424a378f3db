/*
 * Sets up the play of a secret level by binding this mode's end, save and start classes to their
 * base types, and offers a finisher item for it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskGamePlayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, DailyTaskEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, DailyTaskSaveController>();
        // Registered under its own type, its base class and the interface, so it can be resolved
        // by any of the three.
        Container.Bind(typeof(DailyTaskGamePlayInitializer), [typeof(DailyTaskGamePlayInitializer), typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}

public sealed class DailyTaskGamePlayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.DailyTask;
}

/// <summary>The day's secret has been told, and not for nothing.</summary>
public sealed class FinisherSecretItemConfig : FinisherAbstractItemConfig
{
    [Inject] readonly LevelModeProvider m_levelMode = null!;
    [Inject] readonly DailyTaskProvider m_provider = null!;

    /// <summary>
    /// The hint condition matches the one in DailyTaskEndGameController.CompleteLevel. Change them
    /// together, or the item could promise hints that are not given.
    /// </summary>
    public override bool IsAvailable() => m_levelMode.GetCurrentLevelMode() == ELevelMode.DailyTask && m_provider.GetRemoteData().SecretHints > 0;
}
