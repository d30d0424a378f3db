using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Rewards;

/// <summary>How each kind of reward looks.</summary>
public sealed class RewardModuleConfig(RewardLook[] looks)
{
    readonly Dictionary<RewardType, ITemplate<BaseRewardItemWidget>> m_rewardItemData = Pack(looks, onCard: true), m_rewardsOfferPack = Pack(looks, onCard: false);

    /// <summary>A card of its own, for a darkened screen. Null for a kind that is never shown.</summary>
    public ITemplate<BaseRewardItemWidget>? RewardItemWidgetTemplate(RewardType type) => m_rewardItemData.GetValueOrDefault(type);

    /// <summary>The picture and the amount alone, for the card of an offer.</summary>
    public ITemplate<BaseRewardItemWidget>? GetRewardItemWidgetForOffer(RewardType type) => m_rewardsOfferPack.GetValueOrDefault(type);

    /// <summary>The name of the picture of a kind. It has its own colours: tint it white.</summary>
    public static string IconOf(RewardType type) => type switch
    {
        RewardType.Life => "reward-life",
        RewardType.Money => "reward-coins",
        RewardType.Hint or RewardType.SolitaireHint or RewardType.Booster => "reward-hint",
        RewardType.TournamentCurrency => "reward-cup",
        RewardType.SkipIt => "reward-ticket",
        RewardType.ThematicCurrency => "reward-sweet",
        RewardType.WordsExcavationCurrency => "reward-pickaxe",
        RewardType.Picture => "reward-picture",
        RewardType.AlbumPack => "reward-pack",
        RewardType.LevelProgress => "reward-levels",
        RewardType.NoAds => "reward-quiet",
        _ => "reward-token",
    };

    static Dictionary<RewardType, ITemplate<BaseRewardItemWidget>> Pack(RewardLook[] looks, bool onCard) => looks.Concat(
    [
        RewardLook.Of<CurrencyRewardItemWidget>(RewardType.Life),
        RewardLook.Of<CurrencyRewardItemWidget>(RewardType.Hint),
        RewardLook.Of<CurrencyRewardItemWidget>(RewardType.SkipIt),
        RewardLook.Of<CurrencyRewardItemWidget>(RewardType.ThematicCurrency),
        RewardLook.Of<CurrencyRewardItemWidget>(RewardType.WordsExcavationCurrency),
        RewardLook.Of<BoosterRewardItemWidget>(RewardType.Booster),
        RewardLook.Of<RegularCurrencyRewardItemWidget>(RewardType.EventCurrency),
        RewardLook.Of<TournamentRewardItemWidget>(RewardType.TournamentCurrency),
        RewardLook.Of<CurrencyRewardItemWidget>(RewardType.LevelProgress, "reward.progress"),
        RewardLook.Of<CurrencyRewardItemWidget>(RewardType.NoAds, "reward.no_ads"),
        RewardLook.Of<PictureRewardItemWidget>(RewardType.Picture, "reward.picture"),
    ]).ToDictionary(look => look.Type, look => look.Template(onCard));
}
