using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Solitaire;

namespace Zarnock.Game.Rewards;

/// <summary>How each kind of reward looks.</summary>
public sealed class RewardModuleConfig
{
    readonly Dictionary<RewardType, ITemplate<BaseRewardItemWidget>> m_rewardItemData = Pack(onCard: true), m_rewardsOfferPack = Pack(onCard: false);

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

    static Dictionary<RewardType, ITemplate<BaseRewardItemWidget>> Pack(bool onCard)
    {
        var pack = new Dictionary<RewardType, ITemplate<BaseRewardItemWidget>>();
        Add<CurrencyRewardItemWidget>(RewardType.Life);
        Add<CurrencyRewardItemWidget>(RewardType.Hint);
        Add<SolitaireRewardItemWidget>(RewardType.SolitaireHint);
        Add<CurrencyRewardItemWidget>(RewardType.SkipIt);
        Add<AlbumRewardItemWidget>(RewardType.AlbumPack, "album.pack");
        Add<CurrencyRewardItemWidget>(RewardType.ThematicCurrency);
        Add<CurrencyRewardItemWidget>(RewardType.WordsExcavationCurrency);
        Add<BoosterRewardItemWidget>(RewardType.Booster);
        Add<RegularCurrencyRewardItemWidget>(RewardType.EventCurrency);
        Add<TournamentRewardItemWidget>(RewardType.TournamentCurrency);
        Add<CurrencyRewardItemWidget>(RewardType.LevelProgress, "reward.progress");
        Add<CurrencyRewardItemWidget>(RewardType.NoAds, "reward.no_ads");
        Add<PictureRewardItemWidget>(RewardType.Picture, "reward.picture");
        return pack;

        void Add<T>(RewardType type, string? name = null) where T : CurrencyRewardItemWidget, new() => pack[type] = new RewardItemTemplate<T>(IconOf(type), name, onCard);
    }
}
