using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

public sealed class ComplexLevelDefeatPanelData(BaseLevelData levelData) : UIPanelData
{
    public BaseLevelData LevelData => levelData;
}

/// <summary>Shows how far the player came in a lost level of several stages.</summary>
[Unfinished("there are no such levels yet")]
public sealed class ComplexLevelDefeatPanel : UiPanelAnimated<ComplexLevelDefeatPanelData>;

sealed class ComplexLevelDefeatPanelTemplate : Template<ComplexLevelDefeatPanel>
{
    protected override Node Build(ComplexLevelDefeatPanel panel) => new("ComplexLevelDefeatPanel", rect: UiRect.Fill()) { panel };
}
