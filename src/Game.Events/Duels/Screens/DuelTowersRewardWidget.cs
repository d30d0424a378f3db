using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Duels;

/// <summary>The chest on top of the last tower.</summary>
public sealed class DuelTowersRewardWidget : UiComponent
{
    public const float Height = 640;

    [Wired] internal DuelTowersLockedWidget m_lockedWidget = null!;
    [Wired] internal Node m_chest = null!, m_lid = null!, m_rewards = null!, m_hintReward = null!, m_albumReward = null!;
    [Wired] internal ParticleSystem m_completedParticles = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;

    List<RewardData> m_rewardDataList = [];

    [Inject] GetItemAnalyticsService ItemAnalytics { get; set; } = null!;
    [Inject] RewardsProvider RewardsProvider { get; set; } = null!;

    /// <summary>Cards are in it only while an album is collected.</summary>
    public void Initialize(IEnumerable<RewardData> rewards)
    {
        m_rewardDataList = [.. rewards.Where(RewardsProvider.IsRewardAvailable)];
        m_hintReward.ActiveSelf = m_rewardDataList.Exists(reward => reward.RewardType == RewardType.Hint);
        m_albumReward.ActiveSelf = m_rewardDataList.Exists(reward => reward.RewardType == RewardType.AlbumPack);
    }

    public Sequence PlayUnlockAnimation()
    {
        m_lockedWidget.PlayUnlockAnimation();
        return new Sequence(this).AppendPause(0.4f)
            .Append(m_chest.ScaleTo(new Vector3(1.1f, 0.86f, 1), 0.18f).SetEase(TweenEase.OutQuad))
            .Append(() => m_completedParticles.Play())
            .Append(m_chest.ScaleTo(1, 0.3f).SetEase(TweenEase.OutBack))
            .Join(m_lid.Rect!.MoveYTo(330, 0.35f).SetEase(TweenEase.OutBack))
            .Join(m_rewards.DOScale(Kit.PopIn()));
    }

    /// <summary>The rewards are the player's when this returns; the task ends when they have been seen to arrive.</summary>
    public Task ClaimReward()
    {
        m_rewardWidget.SpawnRewards(m_rewardDataList);
        m_rewardWidget.HideAllRewards();
        m_rewards.DOScale(Kit.PopOut()).SetId(this);
        ItemAnalytics.SendGetItemAnalyticsEvent(m_rewardDataList, DuelTowersConstants.Placement, DuelTowersConstants.Placement, "");
        return m_rewardWidget.PlayRewardAnimation();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
