using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

// What a lesson leaves in the saves.

/// <summary>The lesson is learned, and never comes again.</summary>
public class TutorialCompletedStage : InstantTutorialStage
{
    protected override void Apply() => Container.Resolve<TutorialStorageModel>().CompleteTutorial(TutorialManager.CurrentTutorialID);
}

public sealed class SetCellFogShowedStage : InstantTutorialStage
{
    protected override void Apply()
    {
        if (LevelDataProvider.CurrentData is { } level) Container.Resolve<CellFogStorageModel>().MarkShown(level.GetLevelId());
    }
}
