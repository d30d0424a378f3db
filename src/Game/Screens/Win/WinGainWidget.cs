using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>The <see cref="IWinGain"/> on a button of the result.</summary>
public sealed class WinGainWidget : UIWidget
{
    [Wired] internal Glyphora m_rewardCounter = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal Image m_icon = null!;

    public void SetIcon(string name) => m_icon.Sprite = Resources.Load<Sprite>(name);

    public void SetRewardCounter(int count) => m_rewardCounter.SetText($"{count}");

    /// <summary>Beside something else that is won.</summary>
    public void SetAdditionalRewardCounter(int count) => m_rewardCounter.SetText($"+{count}");

    /// <summary>Gives them at once, and ends when they have been seen to arrive.</summary>
    public Task ApplyReward(IReadOnlyList<RewardData> rewards, CancellationToken token)
    {
        m_rewardWidget.SpawnRewards(rewards);
        return m_rewardWidget.PlayRewardAnimation().WaitAsync(token);
    }

    protected override void InternalInitialization() => Node.ActiveSelf = true;

    protected override void InternalDeinitialization() => Node.ActiveSelf = false;
}
