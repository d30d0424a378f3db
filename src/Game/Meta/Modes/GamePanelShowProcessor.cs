using Zarnock.Engine;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Meta;

/// <summary>Opens the level of the current mode on the screen of that mode.</summary>
public interface IGamePanelShowProcessor
{
    void ShowGamePanel();
}

[Unfinished("only the endless campaign has a screen")]
public sealed class GamePanelShowProcessor(UIManager uiManager, LevelConfigController levelConfigController, LevelModeProvider levelModeProvider) : IGamePanelShowProcessor
{
    public void ShowGamePanel()
    {
        var mode = levelModeProvider.GetCurrentLevelMode();
        if (FindPanel(mode) is not { } panel) return;
        var level = LevelDataProvider.CurrentData = levelConfigController.GetCurrentLevelData(mode);
        var panelId = uiManager.GetGuidByPanelType(panel);
        if (level is not null && uiManager.IsShow(panelId) && uiManager.TryGetPanel<BaseGamePanel>(panelId) is { } shown) shown.Reinit(level);
        else uiManager.ShowPanel(panelId, new BaseGamePanelData(level));
    }

    static Type? FindPanel(ELevelMode mode) => mode switch
    {
        ELevelMode.Endless => typeof(EndlessGamePanel),
        _ => null,
    };
}
