/*
 * Shows a number of pickaxes while the widget is initialized and hides its node afterwards. Both
 * setters write to the same label, so the later call wins: 3 reads as "3" or as "+3".
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>The pickaxes that a won level earns.</summary>
[Unfinished("they don't fly to their counter")]
public sealed class WordsExcavationRewardWidget : UIWidget
{
    [Wired] internal Glyphora m_rewardCounter = null!;

    public void SetRewardCounter(int count) => m_rewardCounter.SetText($"{count}");

    /// <summary>Beside something else that is won.</summary>
    public void SetAdditionalRewardCounter(int count) => m_rewardCounter.SetText($"+{count}");

    /// <summary>
    /// Already completed when it returns, so awaiting it holds nothing up.
    /// </summary>
    public Task ApplyReward(IReadOnlyList<RewardData> rewards, CancellationToken token) => Task.CompletedTask;

    protected override void InternalInitialization() => Node.ActiveSelf = true;

    protected override void InternalDeinitialization() => Node.ActiveSelf = false;
}
