using Zarnock.Engine.Composition;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Flow;

public class EndlessModeStartButtonWidget : BaseModeStartButtonWidget
{
    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;

    /// <summary>The debug tools have changed the level.</summary>
    public void OnDebugUpdateVisual() => UpdateNumberText();

    protected override int GetCurrentLevelNumber() => EndlessStorageModel.CurrentLevelNumber;
}
