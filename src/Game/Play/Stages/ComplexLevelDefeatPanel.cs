using Zarnock.Engine;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

public sealed class ComplexLevelDefeatPanelData(BaseLevelData levelData) : UIPanelData
{
    public BaseLevelData LevelData => levelData;
}

/// <summary>Stands beside the popup about a lost level of several stages, and shows what giving up would undo.</summary>
public sealed class ComplexLevelDefeatPanel : UiPanelAnimated<ComplexLevelDefeatPanelData>
{
    [Wired] internal ComplexLevelDefeatProgressWidget m_progressWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Data is { } data) m_progressWidget.Initialize(data.LevelData);
    }
}
