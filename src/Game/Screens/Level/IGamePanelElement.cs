using Zarnock.Game.Levels;

namespace Zarnock.Game.Screens;

/// <summary>A part of a level's screen that has to know which level is played.</summary>
public interface IGamePanelElement
{
    /// <param name="isStartLevel">False when only the board was built anew.</param>
    void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel);
    void DeInitializeGamePanelElement();
    void ShowElement();
    void HideElement();
}
