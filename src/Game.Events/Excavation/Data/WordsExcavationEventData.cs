using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Excavation;

/// <summary>What one run costs and gives.</summary>
public sealed record WordsExcavationEventData : IEventOfferTerms
{
    public string EventId { get; set; } = "";

    /// <summary>The stages that are dug in it.</summary>
    public string SettingsId { get; set; } = "";

    public bool ClearInterCooldownOnEnterEvent { get; set; }
    public int HitCellCost { get; set; }
    public int StartCurrencyCount { get; set; }

    /// <summary>What a video adds to the chest.</summary>
    public int WinExtraHintsCount { get; set; }

    public int OfferLifetimeMinutes { get; set; }
    public int OfferPurchaseLimit { get; set; }
    public int OfferReshowCount { get; set; }
    public int OfferReshowCooldownMinutes { get; set; }
    public float OfferSalePercent { get; set; }
    public string? OfferProductId { get; set; }
    public List<WordsExcavationRewardData>? OfferRewards { get; set; }
    public List<WordsExcavationStageRewardData>? StagesRewards { get; set; }
    public List<WordsExcavationRewardData>? WinRewards { get; set; }
    public List<WordsExcavationLevelModeRewardData>? LevelModeCurrency { get; set; }
}

/// <summary>One reward: the first of these for which the player has a use.</summary>
public sealed class WordsExcavationRewardData
{
    public List<RewardData> Rewards { get; set; } = [];
}

public sealed class WordsExcavationStageRewardData
{
    /// <summary>From 1 on.</summary>
    public int StageNumber { get; set; }

    public List<WordsExcavationRewardData>? Rewards { get; set; }
}

/// <summary>The pickaxes that a won level of a mode brings.</summary>
public sealed class WordsExcavationLevelModeRewardData
{
    public ELevelMode LevelMode { get; set; }
    public int CurrencyCount { get; set; }
}
