namespace Zarnock.Game.Rewards;

public static class RewardModuleConverter
{
    /// <summary>What screens show of rewards: all but coins, which their giver credits.</summary>
    public static List<RewardData> ConvertRewards(IEnumerable<RewardData> rewards) => [.. rewards.Where(reward => reward.RewardType != RewardType.Money)];

    public static List<RewardData> GetRewards(IEnumerable<RewardData> rewards, params RewardType[] rewardTypes) =>
        [.. rewards.Where(reward => rewardTypes.Contains(reward.RewardType))];

    /// <summary>One reward of another kind, worth as much as all of these.</summary>
    public static RewardData Convert(IEnumerable<RewardData> rewards, RewardType toType, string rewardId) =>
        RewardData.Together(toType, rewardId, rewards.Sum(reward => reward.Value));
}
