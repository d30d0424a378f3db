using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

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
