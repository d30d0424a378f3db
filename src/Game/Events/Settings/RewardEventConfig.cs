using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

/// <summary>What events give. Each has one or more sets of rewards, which take turns.</summary>
public sealed class RewardEventConfig
{
    internal List<RewardEventData> m_rewardEventDataList = [];

    public IReadOnlyList<RewardEventData> GetRewardDataList() => m_rewardEventDataList;
    public RewardEventData? GetRewardData(string eventName) => m_rewardEventDataList.Find(data => data.EventName == eventName);

    /// <summary>An event that has rewards keeps them.</summary>
    public void AddRewardData(RewardEventData data)
    {
        if (GetRewardData(data.EventName) is null) m_rewardEventDataList.Add(data);
    }
}

public sealed class RewardEventData
{
    public string EventName { get; set; } = "";
    public List<RewardEventItemConfig> LevelsRewards { get; set; } = [];

    public RewardEventItemConfig? GetReward(string id) => LevelsRewards.Find(item => item.Id == id);
}

public sealed class RewardEventItemConfig
{
    public string Id { get; set; } = "";

    /// <summary>How the event looks while it gives these.</summary>
    public string VisualId { get; set; } = "";

    /// <summary>False for a set that is given only when the calendar names it.</summary>
    public bool UseInCycle { get; set; } = true;

    public List<RewardData> Rewards { get; set; } = [];

    public List<string> GetPictureIds() => [.. Rewards.Where(reward => reward.RewardType == RewardType.Picture).Select(reward => reward.RewardId)];

    /// <param name="rewardId">Null for any.</param>
    public bool ContainsReward(RewardType type, string? rewardId) =>
        Rewards.Exists(reward => reward.RewardType == type && (rewardId is null || reward.RewardId == rewardId));
}
