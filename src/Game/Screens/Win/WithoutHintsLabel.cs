using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Screens;

/// <summary>Is there only if the player needed no help in the level.</summary>
public sealed class WithoutHintsLabel : Component
{
    [Inject(Optional = true)] SaveLevelsController? SaveLevelsController { get; set; }

    /// <summary>The record of the level is still there: it goes once the result has been prepared.</summary>
    protected override void OnAwake() =>
        Node.ActiveSelf = LevelDataProvider.CurrentData is { } level && SaveLevelsController?.GetSaveLevelData(level.GetLevelId()) is { UsedHints: 0 };
}
