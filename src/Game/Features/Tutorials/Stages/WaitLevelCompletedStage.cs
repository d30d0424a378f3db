using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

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
