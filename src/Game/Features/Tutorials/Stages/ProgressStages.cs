using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

// What a lesson leaves in the saves.

/// <summary>The lesson is learned, and never comes again.</summary>
public class TutorialCompletedStage : InstantTutorialStage
{
    protected override void Apply() => Container.Resolve<TutorialStorageModel>().CompleteTutorial(TutorialManager.CurrentTutorialID);
}

/// <summary>Here a <see cref="SavedTutorialPanel"/> goes on after the game was closed.</summary>
public sealed class SaveStepTutorialStage : InstantTutorialStage
{
    internal int m_stepIndex;
    internal bool m_showKeyboard = true;
    /// <summary>Earlier steps whose work the following ones rely on. They do it again.</summary>
    internal List<TutorialStage> m_stagesToHandle = [];

    public int StepIndex => m_stepIndex;

    protected override void Apply()
    {
        Container.Resolve<TutorialStorageModel>().SaveTutorialStep(TutorialManager.CurrentTutorialID, m_stepIndex);
        if (m_showKeyboard) KeyboardController?.ShowWidgetImmediate();
        foreach (var stage in m_stagesToHandle) stage.Handle(Container, TutorialManager);
    }
}

/// <summary>The lesson is learned if the level is won; it ends with the level in any case.</summary>
public sealed class WaitLevelCompletedStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        var tutorialId = tutorialManager.CurrentTutorialID;
        Listen<LevelCompletedSignal>(container, _ =>
        {
            container.Resolve<TutorialStorageModel>().CompleteTutorial(tutorialId);
            Complete();
        });
        Listen<LevelExitSignal>(container, _ => Complete());
        Listen<LevelEndSignal>(container, end =>
        {
            if (!end.IsWin) Complete();
        });
    }
}

/// <summary>The player knows a kind of lock.</summary>
public sealed class SaveBlockersCompletedState : TutorialStage
{
    /// <summary>Single locks; otherwise double ones.</summary>
    internal bool isOnceTutorial;

    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        var storage = container.Resolve<GameStorageModel>();
        if (isOnceTutorial) storage.Data.IsOnceBlockerTutorialCompleted = true;
        else storage.Data.IsTwiceBlockerTutorialCompleted = true;
        storage.Save();
        Complete();
        container.Signals.TryFire(new BlockerTutorialCompletedSignal());
    }
}

public sealed class SetCellFogShowedStage : InstantTutorialStage
{
    protected override void Apply()
    {
        if (LevelDataProvider.CurrentData is { } level) Container.Resolve<CellFogStorageModel>().MarkShown(level.GetLevelId());
    }
}
