using Zarnock.Engine.Assets;

namespace Zarnock.Game.App;

/// <summary>Something that players can be given. It is known by its name.</summary>
public abstract class RewardConfig(string name) : DataAsset(name)
{
    public string Id => Name;

    /// <summary>A new item, for the player to keep.</summary>
    public abstract IItem GetRewardItem();

    public virtual Dictionary<string, object> GetAnalyticsParams() => new() { ["gift_id"] = Id };
}

public sealed class CoinsRewardConfig(string name, double value) : RewardConfig(name)
{
    public override IItem GetRewardItem() => new CoinsCurrency { Value = value };
}
