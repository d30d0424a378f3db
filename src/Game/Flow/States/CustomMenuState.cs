using Zarnock.Engine.Composition;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>The player is in the menus, until a level begins.</summary>
public sealed class CustomMenuState : BaseGameState
{
    [Inject] readonly PoolablePanelsPresenter m_poolablePanelsPresenter = null!;
    [Inject] readonly RewardModuleController m_rewardModuleController = null!;

    bool m_forceShowMenuPanel = true;

    protected override void OnEnter()
    {
        // Later on, whoever leaves a level opens the menu to which it belongs.
        if (m_forceShowMenuPanel && !m_poolablePanelsPresenter.IsPanelShown<EndlessMenuPanel>())
        {
            m_poolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();
            m_forceShowMenuPanel = false;
        }
        m_rewardModuleController.CheckRewards();
    }

    protected override void OnStateComplete() => Machine.SetTrigger(OnNext);
}
