using R3;
using Zarnock.Engine;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>A present that the player opens.</summary>
[Unfinished("the box and what comes out of it")]
public abstract class WelcomePackPanel : UIPanelAnimated
{
    [Wired] internal UIButtonWidget m_rewardButton = null!;

    public Observable<Unit> EventRewardButtonClick => m_rewardButton.EventButtonClick;

    /// <summary>Opens the present, and ends when the player has all that was in it.</summary>
    public abstract Task PlayApplyRewardsAnimation(IReadOnlyList<RewardData> rewards, CancellationToken token);
}
