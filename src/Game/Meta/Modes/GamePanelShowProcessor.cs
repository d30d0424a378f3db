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

public sealed class GamePanelShowProcessor(
    UIManager uiManager, PoolablePanelsPresenter poolablePanelsPresenter, LevelConfigController levelConfigController, LevelModeProvider levelModeProvider,
    LevelModes modes, EndlessModeProvider endlessModeProvider, IGameplayLoadingCore gameplayLoadingCore, ILevelExit levelExit) : IGamePanelShowProcessor
{
    public void ShowGamePanel()
    {
        var mode = GetMode();
        if (modes[mode].GamePanel is not { } panel)
        {
            Log.Error($"There is no screen for levels of the mode {mode}.");
            Leave();
            return;
        }
        var level = levelConfigController.GetCurrentLevelData(mode);
        var panelId = uiManager.GetGuidByPanelType(panel);
        if (uiManager.IsShow(panelId) && uiManager.TryGetPanel<BaseGamePanel>(panelId) is { } shown) shown.Reinit(level);
        else uiManager.ShowPanel(panelId, new BaseGamePanelData(level)).Completed += (_, isShown) =>
        {
            if (!isShown) Leave();
        };
    }

    /// <summary>When a lost level of the campaign was put off, the one in its place may be played in the other way: with cards, or without.</summary>
    ELevelMode GetMode()
    {
        var mode = levelModeProvider.GetCurrentLevelMode();
        if (mode is not (ELevelMode.Endless or ELevelMode.SolitaireEndless)) return mode;
        var next = endlessModeProvider.GetEndlessMode();
        if (next == mode || next == ELevelMode.None) return mode;
        if (modes[mode].GamePanel is { } panel) uiManager.HidePanel(uiManager.GetGuidByPanelType(panel), hideInstant: true);
        levelModeProvider.SetCurrentLevelMode(next);
        return next;
    }

    /// <summary>Better back in the menu than behind a cover that never goes. The level was never played.</summary>
    void Leave()
    {
        LevelDataProvider.End();
        LevelDataProvider.EndRestart();
        gameplayLoadingCore.HideLoading();
        levelExit.OnReturnToMenu();
        poolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();
    }
}
