using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Features.Offers;

public sealed class SkipItRewardApplyBehaviour(UIManager uiManager, ICountersContainer counters, ISkipItsCounter skipIts, ISkipItModuleStatus status) : BaseRewardApplyBehaviour
{
    ICounter? Counter => counters.TryGetCounter(SkipItsConstants.CounterId, out var counter) ? counter : null;

    public override bool IsAvailable(RewardData reward) => status.IsEnabled;

    protected override bool Store(RewardData reward)
    {
        Counter?.FreezeView(true);
        skipIts.AddSkipItsCount(reward.Value);
        return true;
    }

    protected override void RefreshCounters() => Counter?.FreezeView(false);

    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        using var presenter = new SkipItApplyRewardPresenter(uiManager, Counter, skipIts);
        await presenter.Present(new(items), default);
    }
}

public sealed class SkipItApplyRewardPresenter(UIManager uiManager, ICounter? counter, ISkipItsCounter skipIts) : BaseApplyRewardPresenter<SkipItRewardPanel>(uiManager)
{
    protected override ICounter? GetCounter(string rewardId) => counter;

    protected override int GetActualCounter(string rewardId) => skipIts.SkipItsCountReactive.CurrentValue;

    protected override void ApplyAndSaveReward(string rewardId, int rewardsCount) => skipIts.AddSkipItsCount(rewardsCount);
}

public sealed class SkipItRewardPanel : BaseApplyRewardPanel;

sealed class SkipItRewardPanelTemplate : Template<SkipItRewardPanel>
{
    protected override Node Build(SkipItRewardPanel panel)
    {
        var icon = RewardModuleConfig.IconOf(RewardType.SkipIt);
        (panel.m_layerOrder, panel.m_flyItemLogic) = (RewardLayers.Counters, RewardTemplates.Flight());
        // Beside the place of the hints, which may come at the same time.
        return new("SkipItRewardPanel", rect: UiRect.Fill())
        {
            panel, RewardTemplates.Counter(icon, out panel.m_counterWidget, x: 300), RewardTemplates.Flights(icon, out panel.m_flyItemsTransformPool),
        };
    }
}
