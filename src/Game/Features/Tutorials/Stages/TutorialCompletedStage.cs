using Zarnock.Engine.Composition;

namespace Zarnock.Game.Features.Tutorials;

// What a lesson leaves in the saves.

/// <summary>The lesson is learned, and never comes again.</summary>
public class TutorialCompletedStage : InstantTutorialStage
{
    protected override void Apply() => Container.Resolve<TutorialStorageModel>().CompleteTutorial(TutorialManager.CurrentTutorialID);
}
