using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Events;

/// <summary>Gives the currency of an event in which it is spent, and lets it fly to that event's counter.</summary>
public abstract class BaseEventCurrencyRewardBehaviour<TPresenter, TPanel>(Container container, BaseEventLifetimeController lifetime)
    : BaseRewardApplyBehaviour where TPresenter : BaseEventCurrencyRewardPresenter<TPanel> where TPanel : BaseApplyRewardPanel
{
    TPresenter Giver => field ??= container.Create<TPresenter>();

    public override bool IsAvailable(RewardData reward) => lifetime.IsEventActiveReactive.CurrentValue;

    protected override bool Store(RewardData reward)
    {
        Giver.Store(reward);
        return true;
    }

    protected override void RefreshCounters() => Giver.Counter?.FreezeView(false);

    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        using var presenter = container.Create<TPresenter>();
        await presenter.Present(new(items), default);
    }
}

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

abstract class EventCurrencyRewardPanelTemplate<T>(RewardType type) : Template<T> where T : BaseApplyRewardPanel, new()
{
    protected override Node Build(T panel)
    {
        var icon = RewardModuleConfig.IconOf(type);
        (panel.m_layerOrder, panel.m_flyItemLogic) = (RewardLayers.Counters, RewardTemplates.Flight());
        // Beside the place of the hints, which may come at the same time.
        return new(typeof(T).Name, rect: UiRect.Fill())
        {
            panel, RewardTemplates.Counter(icon, out panel.m_counterWidget, x: -300), RewardTemplates.Flights(icon, out panel.m_flyItemsTransformPool),
        };
    }
}
