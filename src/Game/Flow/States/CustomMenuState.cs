/*
 * Brings up the menu's banner, panel and rewards, after a lesson if one is due. The state is
 * already entered while the lesson runs, so its events are heard by then. A completed state sets
 * OnNext, which leads to LevelStart.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>The player is in the menus, until a level begins.</summary>
public sealed class CustomMenuState : BaseGameState
{
    [Inject] readonly PoolablePanelsPresenter m_poolablePanelsPresenter = null!;
    [Inject] readonly RewardModuleController m_rewardModuleController = null!;
    [Inject] readonly IAdsModule m_adsModule = null!;
    [Inject] readonly GameplayTutorialProvider m_gameplayTutorialProvider = null!;
    [Inject] readonly IGameplayTutorialModule m_gameplayTutorialModule = null!;

    /// <summary>
    /// Stays true until this state has opened the panel itself. If the panel is already up at the
    /// first entry, the flag is kept, and a later entry may still open it.
    /// </summary>
    bool m_forceShowMenuPanel = true;

    protected override void OnEnter()
    {
        // InternalOnEnter is handed over as the callback, so that banner, panel and rewards wait
        // for the lesson.
        if (m_gameplayTutorialProvider.IsTutorialNeedToShow()) m_gameplayTutorialModule.ShowTutorial(InternalOnEnter);
        else InternalOnEnter();
    }

    protected override void OnStateComplete() => Machine.SetTrigger(OnNext);

    void InternalOnEnter()
    {
        m_adsModule.BannerAdsModule.DisplayBanner("Banner_main_menu");
        // Later on, whoever leaves a level opens the menu to which it belongs.
        if (m_forceShowMenuPanel && !m_poolablePanelsPresenter.IsPanelShown<EndlessMenuPanel>())
        {
            m_poolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();
            m_forceShowMenuPanel = false;
        }
        m_rewardModuleController.CheckRewards();
    }
}
