/*
 * Gives skip-its as a reward: Store books the amount, and Show lets a panel present the items. The
 * counter is looked up by its id at each use, since it belongs to a widget that may not be on the
 * screen, and is null then.
 */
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
        // Comes before the adding, because AddSkipItsCount publishes the new count at once to
        // whoever shows it.
        Hold(Counter);
        skipIts.AddSkipItsCount(reward.Value);
        return true;
    }

    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        using var presenter = new SkipItApplyRewardPresenter(uiManager, Counter, skipIts);
        await presenter.Present(new(items), default);
    }
}

public sealed class SkipItApplyRewardPresenter(UIManager uiManager, ICounter? counter, ISkipItsCounter skipIts) : BaseApplyRewardPresenter<SkipItRewardPanel>(uiManager)
{
    protected override ICounter? GetCounter(string rewardId) => counter;

    /// <summary>
    /// Asks the balance and not the counter's text, which may be frozen and lag behind.
    /// </summary>
    protected override int GetActualCounter(string rewardId) => skipIts.SkipItsCountReactive.CurrentValue;

    protected override void ApplyAndSaveReward(string rewardId, int rewardsCount) => skipIts.AddSkipItsCount(rewardsCount);
}
