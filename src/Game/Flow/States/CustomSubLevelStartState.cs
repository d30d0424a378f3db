using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

/// <summary>The level is on the screen and played.</summary>
public sealed class CustomSubLevelStartState : SubLevelStartState
{
    [Inject] readonly IGamePanelShowProcessor m_gamePanelShowProcessor = null!;
    [Inject] readonly GameModel m_gameModel = null!;
    [Inject] readonly IGameplayLoadingCore m_gameplayLoadingCore = null!;
    [Inject] readonly IAdsModule m_adsModule = null!;

    protected override void LoadLevel()
    {
        m_gameModel.SessionData.IsSessionWin = false;
        ShowLevel().Forget();
    }

    protected override void OnLevelRestart() => Machine.SetTrigger(LevelRestart);

    protected override void OnReturnToMenu() => Machine.SetTrigger(OnMenu);

    /// <summary>The menu is on the screen a frame before its state is entered. A level that is started in between is not forgotten.</summary>
    protected override void OnStateComplete()
    {
        if (Machine.IsTriggered(Animator.Id(OnMenu))) Machine.SetTrigger(OnNext);
    }

    async Task ShowLevel()
    {
        await m_gameplayLoadingCore.ShowLoading();
        m_gamePanelShowProcessor.ShowGamePanel();
        m_adsModule.BannerAdsModule.DisplayBanner();
    }
}
