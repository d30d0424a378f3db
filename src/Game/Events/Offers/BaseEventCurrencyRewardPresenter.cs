using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Events;

public abstract class BaseEventCurrencyRewardPresenter<TPanel>(UIManager uiManager, ICountersContainer counters, string counterId)
    : BaseApplyRewardPresenter<TPanel>(uiManager) where TPanel : BaseApplyRewardPanel
{
    public ICounter? Counter => counters.TryGetCounter(counterId, out var counter) ? counter : null;

    /// <summary>The counter keeps its number until the reward has been seen to arrive.</summary>
    public void Store(RewardData reward)
    {
        Counter?.FreezeView(true);
        ApplyAndSaveReward(reward.RewardId, reward.Value);
    }

    protected override ICounter? GetCounter(string rewardId) => Counter;
}
