using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

/// <summary>Chooses what a run of an event gives: the sets take turns, and those that were won wait until all are.</summary>
public sealed class RewardEventController(RewardEventConfig config, RewardStorageModel storage)
{
    public RewardEventItemConfig? GetReward(string eventName, string rewardId) => config.GetRewardData(eventName)?.GetReward(rewardId);

    /// <param name="priorityRewardId">Goes before whichever set's turn it is.</param>
    /// <returns>False for an event that has nothing to give.</returns>
    public bool TryGetRewardForEvent(string eventName, string priorityRewardId, out string rewardId)
    {
        var set = config.GetRewardData(eventName) is { } data ? data.GetReward(priorityRewardId) ?? TakeTurn(data) : null;
        rewardId = set?.Id ?? "";
        return set is not null;
    }

    /// <summary>The player has won the set.</summary>
    public void ApplyReward(string eventName, string rewardId)
    {
        storage.Data.AddReward(eventName, rewardId);
        storage.Save();
    }

    /// <summary>The player has got something elsewhere: the sets that hold it count as won.</summary>
    public void TryApplyRewardConfig(RewardType type, string? rewardId)
    {
        foreach (var data in config.GetRewardDataList())
            if (data.LevelsRewards.Find(set => set.ContainsReward(type, rewardId)) is { } set) ApplyReward(data.EventName, set.Id);
    }

    /// <summary>Forgets sets that the event has no more.</summary>
    public void CheckStorageRewardsList(string eventName)
    {
        var last = storage.Data.GetLastRewardId(eventName);
        var isLastGone = last != "" && GetReward(eventName, last) is null;
        if (isLastGone) storage.Data.SetLastRewardId(eventName, "");
        if (storage.Data.GetReceivedRewardList(eventName).RemoveAll(id => GetReward(eventName, id) is null) > 0 || isLastGone) storage.Save();
    }

    RewardEventItemConfig? TakeTurn(RewardEventData data)
    {
        var (sets, received) = (data.LevelsRewards, storage.Data.GetReceivedRewardList(data.EventName));
        var next = sets.FindIndex(set => set.Id == storage.Data.GetLastRewardId(data.EventName)) + 1;
        var chosen = sets.Skip(next).Concat(sets.Take(next)).FirstOrDefault(set => set.UseInCycle && !received.Contains(set.Id));
        if (chosen is null)
        {
            received.Clear();
            chosen = sets.Find(set => set.UseInCycle);
        }
        storage.Data.SetLastRewardId(data.EventName, chosen?.Id ?? "");
        storage.Save();
        return chosen;
    }
}
