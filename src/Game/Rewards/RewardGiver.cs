using System.Numerics;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Rewards that the player has already, still to be shown.</summary>
/// <param name="Start">A place of the world, if they are not to appear in the middle.</param>
/// <param name="OnArrived">Called when they have been seen to land.</param>
public sealed record GivenRewards(IReadOnlyList<RewardData> Rewards, bool HasSparks, Vector3? Start, Action? OnArrived);

/// <summary>Gives rewards that were earned or paid for, and then shows them fly to their counters. They are saved before this returns.</summary>
public sealed class RewardGiver(RewardApplyBehaviourFactory behaviours, UIManager uiManager)
{
    readonly Queue<GivenRewards> m_unseen = [];

    public void Give(IReadOnlyList<RewardData> rewards, bool hasSparks = false, Vector3? start = null, Action? onArrived = null)
    {
        foreach (var reward in rewards) behaviours.Grant(reward);
        m_unseen.Enqueue(new(rewards, hasSparks, start, onArrived));
        uiManager.ShowPanel<ApplyRewardPanel>();
    }

    /// <summary>The next to show, in the order in which they were given.</summary>
    internal GivenRewards? TakeUnseen() => m_unseen.TryDequeue(out var rewards) ? rewards : null;
}
