using Zarnock.Engine.Composition;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

/// <summary>Gives the currency of an event in which it is spent, and lets it fly to that event's counter.</summary>
public abstract class BaseEventCurrencyRewardBehaviour<TPresenter, TPanel>(Container container, BaseEventLifetimeController lifetime)
    : BaseRewardApplyBehaviour where TPresenter : BaseEventCurrencyRewardPresenter<TPanel> where TPanel : BaseApplyRewardPanel
{
    TPresenter Giver => field ??= container.Create<TPresenter>();

    public override bool IsAvailable(RewardData reward) => lifetime.IsEventActiveReactive.CurrentValue;

    protected override bool Store(RewardData reward)
    {
        Hold(Giver.Counter);
        Giver.Store(reward);
        return true;
    }

    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        using var presenter = container.Create<TPresenter>();
        await presenter.Present(new(items), default);
    }
}
