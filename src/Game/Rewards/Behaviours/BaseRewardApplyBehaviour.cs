using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Rewards;

public interface IRewardApplyBehaviour
{
    /// <summary>Gives what the items show, unless the player has it already, and shows it arrive. Reports exactly once.</summary>
    /// <param name="successCallback">Told false when the items named nothing that could be given.</param>
    void ApplyReward(RewardApplyData data, Action<bool>? successCallback);
}

public interface IInstantRewardApplyBehaviour
{
    /// <summary>Gives a reward without showing it.</summary>
    void InstantApplyReward(RewardData reward);
}

/// <summary>
/// Knows one kind of reward. Giving it and showing it are two steps: a screen first gives all its rewards and then shows them at leisure, so
/// that nothing is lost when the game is closed in between.
/// </summary>
public abstract class BaseRewardApplyBehaviour : IRewardApplyBehaviour, IInstantRewardApplyBehaviour
{
    readonly HashSet<ICounter> m_heldCounters = [];

    /// <summary>Whether the player has any use for the reward now.</summary>
    public virtual bool IsAvailable(RewardData reward) => true;

    public void InstantApplyReward(RewardData reward)
    {
        if (Store(reward)) RefreshCounters();
    }

    /// <summary>Gives a reward that is to be shown later. Until then, counters keep showing what the player had before.</summary>
    public bool Grant(RewardData reward) => Store(reward);

    /// <summary>The same for the reward of an item, once.</summary>
    public void Grant(BaseRewardItemWidget item)
    {
        if (item.GrantState != RewardGrantState.Due) return;
        item.GrantState = RewardGrantState.Refused;
        Log.Try(() => item.GrantState = Store(item.RewardData) ? RewardGrantState.Granted : RewardGrantState.Refused);
    }

    public void ApplyReward(RewardApplyData data, Action<bool>? successCallback) => Apply(data.ItemWidgetsList, successCallback).Forget();

    /// <summary>Saves a reward where it belongs, without telling the counters on the screen. False if it names nothing that can be given.</summary>
    protected abstract bool Store(RewardData reward);

    /// <summary>Shows rewards arrive that the player has already. There is at least one.</summary>
    protected abstract Task Show(IReadOnlyList<BaseRewardItemWidget> items);

    /// <summary>Has a counter keep its number until the reward has been seen to arrive.</summary>
    protected void Hold(ICounter? counter)
    {
        if (counter is not null && m_heldCounters.Add(counter)) counter.FreezeView(true);
    }

    /// <summary>Has the counters on the screen show what is stored. Another screen, with a counter of its own, may have opened since they were held.</summary>
    protected virtual void RefreshCounters()
    {
        foreach (var counter in m_heldCounters) counter.FreezeView(false);
        m_heldCounters.Clear();
    }

    protected static void CollectItems(IEnumerable<BaseRewardItemWidget> items)
    {
        foreach (var item in items) item.StartCollect();
    }

    protected static int Sum(IEnumerable<BaseRewardItemWidget> items) => items.Sum(item => item.RewardData.Value);

    /// <summary>For rewards that have no counter to fly to: they are seen for a while.</summary>
    protected static async Task Linger(IEnumerable<BaseRewardItemWidget> items, float seconds)
    {
        await Wait.Seconds(seconds);
        CollectItems(items);
    }

    async Task Apply(IReadOnlyList<BaseRewardItemWidget> items, Action<bool>? successCallback)
    {
        foreach (var item in items) Grant(item);
        List<BaseRewardItemWidget> granted = [.. items.Where(item => item.GrantState == RewardGrantState.Granted)];
        try
        {
            if (granted.Count > 0) await Show(granted);
        }
        catch (Exception e)
        {
            // The rewards are the player's, and their screen must not wait for ever.
            if (e is not OperationCanceledException) Log.Exception(e);
        }
        Log.Try(RefreshCounters);
        successCallback?.Invoke(granted.Count > 0);
    }
}
