using Zarnock.Engine.Scenes;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>
/// Kept for its name: the shop gives by <see cref="Rewards.RewardGiver"/>, which shows the <see cref="Rewards.ApplyRewardPanel"/>.
/// All rewards set out from the middle of the screen.
/// </summary>
public sealed class InAppHintRewardPanel : BaseInAppRewardPanel<InAppHintRewardPanel.IapRewardPanelData>, IGameplayPauseElement
{
    protected override void Spawn(IapRewardPanelData data) => m_rewardWidget.SpawnRewards(data.Rewards);

    public sealed class IapRewardPanelData : UIPanelData
    {
        public IapRewardPanelData(RewardApplyBehaviourFactory behaviours, InAppProductRewardData reward)
        {
            Rewards = [.. reward.GetRewards().Where(CanShow)];
            foreach (var item in Rewards) behaviours.Grant(item);
        }

        public IReadOnlyList<RewardData> Rewards { get; }
    }
}

sealed class InAppHintRewardPanelTemplate : Template<InAppHintRewardPanel>
{
    protected override Node Build(InAppHintRewardPanel panel) => panel.Build();
}
