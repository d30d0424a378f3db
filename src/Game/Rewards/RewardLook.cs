using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Rewards;

/// <summary>How rewards of an event are shown: its installer binds one for each kind that has a picture of its own.</summary>
/// <param name="Template">Told whether it stands on a card of its own, or alone on that of an offer.</param>
public sealed record RewardLook(RewardType Type, Func<bool, ITemplate<BaseRewardItemWidget>> Template)
{
    /// <param name="name">The term below the picture, where its amount doesn't say enough.</param>
    public static RewardLook Of<T>(RewardType type, string? name = null) where T : CurrencyRewardItemWidget, new() =>
        new(type, onCard => new RewardItemTemplate<T>(RewardModuleConfig.IconOf(type), name, onCard));
}
