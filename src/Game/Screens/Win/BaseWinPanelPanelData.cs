using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <param name="endgameController">The one that saw the level won.</param>
/// <param name="fromDebug">The tools for testing solved it.</param>
public sealed class BaseWinPanelPanelData(BaseLevelData levelData, BaseEndgameController endgameController, bool fromDebug) : UIPanelData
{
    public BaseLevelData LevelData => levelData;
    public BaseEndgameController EndgameController => endgameController;
    public bool FromDebug => fromDebug;
}
