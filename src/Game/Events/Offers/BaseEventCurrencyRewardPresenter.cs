using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Events;

public abstract class BaseEventCurrencyRewardPresenter<TPanel>(UIManager uiManager, ICountersContainer counters, string counterId)
    : BaseApplyRewardPresenter<TPanel>(uiManager) where TPanel : BaseApplyRewardPanel
{
    public ICounter? Counter => counters.TryGetCounter(counterId, out var counter) ? counter : null;

    public void Store(RewardData reward) => ApplyAndSaveReward(reward.RewardId, reward.Value);

    protected override ICounter? GetCounter(string rewardId) => Counter;
}
