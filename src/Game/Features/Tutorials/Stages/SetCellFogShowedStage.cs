/*
 * Records the current level's id as one whose cell fog was shown; without a current level nothing
 * is written.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

public sealed class SetCellFogShowedStage : InstantTutorialStage
{
    protected override void Apply()
    {
        if (LevelDataProvider.CurrentData is { } level) Container.Resolve<CellFogStorageModel>().MarkShown(level.GetLevelId());
    }
}
