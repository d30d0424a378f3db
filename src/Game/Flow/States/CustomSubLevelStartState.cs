using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>The level is on the screen and played.</summary>
public sealed class CustomSubLevelStartState : SubLevelStartState
{
    [Inject] readonly IGamePanelShowProcessor m_gamePanelShowProcessor = null!;
    [Inject] readonly GameModel m_gameModel = null!;
    [Inject] readonly IGameplayLoadingCore m_gameplayLoadingCore = null!;

    protected override void LoadLevel()
    {
        m_gameModel.SessionData.IsSessionWin = false;
        ShowLevel().Forget();
    }

    protected override void OnLevelRestart() => Machine.SetTrigger(LevelRestart);

    protected override void OnReturnToMenu() => Machine.SetTrigger(OnMenu);

    async Task ShowLevel()
    {
        await m_gameplayLoadingCore.ShowLoading();
        m_gamePanelShowProcessor.ShowGamePanel();
    }
}
