using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <param name="TargetTag">Where on the screen it appears.</param>
public sealed record InAppRewardPanelItemData(InAppProductRewardDataItem ProductItem, UiRect TargetTag);

/// <summary>
/// Kept for its name: the shop gives by <see cref="Rewards.RewardGiver"/>, which shows the <see cref="Rewards.ApplyRewardPanel"/>.
/// Each reward sets out from the place at which it was offered.
/// </summary>
public sealed class InAppRewardPanel : BaseInAppRewardPanel<InAppRewardPanel.InAppRewardPanelData>
{
    protected override void Spawn(InAppRewardPanelData data)
    {
        foreach (var (item, place) in data.RewardsList) m_rewardWidget.SpawnSeparateItem(item.RewardData!, place.Node.Position);
    }

    protected override void Close()
    {
        var data = Data;
        base.Close();
        data?.FireEndCallback();
    }

    public sealed class InAppRewardPanelData : UIPanelData
    {
        Action? m_endCallback;

        public InAppRewardPanelData(RewardApplyBehaviourFactory behaviours, IEnumerable<InAppRewardPanelItemData> rewards, Action? endCallback = null)
        {
            (RewardsList, m_endCallback) = ([.. rewards.Where(reward => CanShow(reward.ProductItem.RewardData))], endCallback);
            foreach (var (item, _) in RewardsList) behaviours.Grant(item.RewardData!);
        }

        public IReadOnlyList<InAppRewardPanelItemData> RewardsList { get; }

        /// <summary>Only once.</summary>
        public void FireEndCallback() => Interlocked.Exchange(ref m_endCallback, null)?.Invoke();
    }
}

sealed class InAppRewardPanelTemplate : Template<InAppRewardPanel>
{
    protected override Node Build(InAppRewardPanel panel) => panel.Build();
}
