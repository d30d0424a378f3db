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
