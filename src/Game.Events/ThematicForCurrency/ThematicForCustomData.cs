namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The prices and gifts of one run, as its entry of the calendar tells them.</summary>
public sealed class ThematicForCustomData : IEventOfferTerms
{
    public bool FreeRewardNotificationEnabled { get; set; }

    /// <summary>A level that was bought can be begun again for nothing.</summary>
    public bool FreeRestartLevelEnabled { get; set; }

    /// <summary>The prices of the levels. Those beyond its end cost as much as the first.</summary>
    public List<int>? TargetCurrencyCount { get; set; }

    /// <summary>So many tokens lie on a board.</summary>
    public int CurrencyPerLevelCount { get; set; }

    public int WelcomeGiftCurrencyCount { get; set; }
    public int FreeRewardCurrencyCount { get; set; }
    public int FreeRewardCooldownMinutes { get; set; }
    public int OfferPurchasingCount { get; set; }
    public int OfferCurrencyCount { get; set; }
    public int OfferHintsCount { get; set; }
    public int OfferLifetimeMinutes { get; set; }
    public int OfferReshowCooldownMinutes { get; set; }
    public int OfferReshowsCount { get; set; }
    public float OfferSalePercent { get; set; }
    public string? OfferProductId { get; set; }

    /// <summary>The days of the calendar whose levels have tokens, too.</summary>
    public List<string>? MonthlyDatesWithCurrency { get; set; }

    int IEventOfferTerms.OfferPurchaseLimit => OfferPurchasingCount;
    int IEventOfferTerms.OfferReshowCount => OfferReshowsCount;
}
