using Zarnock.Engine.Drawing;

namespace Zarnock.Game.App;

/// <summary>A reward with its pictures.</summary>
public sealed record RewardResourcesData(RewardConfig RewardConfig, Sprite RewardIconSprite, Sprite? RewardSmallIconSprite = null);

/// <summary>The rewards that one part of the game gives.</summary>
public sealed record RewardsResources(params IReadOnlyList<RewardResourcesData> Entries)
{
    public RewardConfig? GetRewardConfig(string rewardName) => Entries.FirstOrDefault(data => data.RewardConfig.Id == rewardName)?.RewardConfig;
}
