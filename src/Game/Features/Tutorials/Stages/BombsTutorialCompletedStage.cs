using Zarnock.Game.Board;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Also notes the level, in which no other lesson is to follow.</summary>
public sealed class BombsTutorialCompletedStage : TutorialCompletedStage
{
    protected override void Apply()
    {
        var dataModel = Container.Resolve<BombMechanicDataModel>();
        dataModel.Data.LevelId = LevelDataProvider.CurrentData?.GetLevelId() ?? "";
        dataModel.Save();
        base.Apply();
    }
}
