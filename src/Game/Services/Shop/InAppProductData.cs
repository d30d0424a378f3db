using Zarnock.Game.Rewards;

namespace Zarnock.Game.Services;

/// <summary>A product of the shop's catalogue.</summary>
public sealed class InAppProductData
{
    /// <summary>The catalogue's own; the store knows it by <see cref="ProductInfo"/>.</summary>
    public string Id { get; init; } = "";

    /// <summary>It is taken without paying, once in a while.</summary>
    public bool IsFree { get; init; }
    public ProductInfo ProductInfo { get; init; } = new();
    public InAppProductDefaultPriceData DefaultPriceData { get; init; } = new();
    public InAppProductRewardData RewardData { get; init; } = new();

    public string DefaultPrice() => DefaultPriceData.DefaultPrice();

    /// <summary>In the order in which they are given.</summary>
    public List<RewardData> GetRewards() => RewardData.GetRewards();

    public bool Gives(RewardType rewardType) => GetRewards().Exists(reward => reward.RewardType == rewardType);
}

public sealed class InAppProductRewardData
{
    public InAppProductRewardDataItem[] Rewards { get; init; } = [];

    public static InAppProductRewardData Of(params IEnumerable<RewardData> rewards) =>
        new() { Rewards = [.. rewards.Select(reward => new InAppProductRewardDataItem { RewardData = reward })] };

    public List<RewardData> GetRewards() => [.. Rewards.Select(item => item.RewardData).OfType<RewardData>()];
}

public sealed class InAppProductRewardDataItem
{
    public RewardData? RewardData { get; init; }
}
