using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

sealed class DuelTowersRewardTemplate : Template<DuelTowersRewardWidget>
{
    protected override Node Build(DuelTowersRewardWidget widget)
    {
        widget.m_chest = DuelKit.Chest(UiRect.Box(384, 352, anchor: Anchor.Bottom), out widget.m_lid);
        widget.m_rewards = new Node("Contents", rect: UiRect.Box(384, 170, 0, 190, Anchor.Bottom))
        {
            new RowLayout { Alignment = Anchor.Center },
            (widget.m_hintReward = Kit.Icon("reward-hint", UiRect.Box(170, 170), Color.White)),
            (widget.m_albumReward = Kit.Icon("reward-pack", UiRect.Box(170, 170), Color.White)),
        }.Shrunk();
        return new("Top", rect: UiRect.Box(720, DuelTowersRewardWidget.Height, anchor: Anchor.Bottom))
        {
            widget,
            widget.m_chest,
            widget.m_rewards,
            RewardTemplates.Sparks(out widget.m_completedParticles),
            RewardTemplates.Chain(UiRect.Box(0, 0, 0, -40), out widget.m_rewardWidget),
            (widget.m_lockedWidget = new()).Build(UiRect.Box(60, 60, 0, 140, Anchor.Bottom), "duel.chest_locked"),
        };
    }
}
