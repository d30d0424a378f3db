using R3;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Offers;

/// <summary>A present that the player opens. An event derives its own, and builds it by <see cref="WelcomePackTemplate{T}"/>.</summary>
public abstract class WelcomePackPanel : UIPanelAnimated
{
    const float FadeTime = 0.4f, FadeDelay = 0.6f;

    [Wired] internal RewardGiftWidget m_rewardGiftWidget = null!;
    /// <summary>The darkness behind it, which lifts so that the rewards are seen to land.</summary>
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    public Observable<Unit> EventRewardButtonClick => m_rewardGiftWidget.EventOpenRequested;

    /// <summary>Opens the present, and ends when all that was in it has arrived. It is the player's from the first moment.</summary>
    public virtual async Task PlayApplyRewardsAnimation(IReadOnlyList<RewardData> rewards, CancellationToken token)
    {
        var widget = m_rewardGiftWidget.RewardWidget;
        widget.SpawnRewards(rewards);
        Give(widget);
        await m_rewardGiftWidget.PlayOpenAnimation().WaitAsync(token);
        _ = m_canvasGroup.FadeTo(0, FadeTime).SetDelay(FadeDelay).SetId(this);
        await widget.PlayRewardAnimation().WaitAsync(token);
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        Tweens.Kill(this);
    }

    protected virtual void Give(RewardWidget rewards) => rewards.GrantRewards();
}
