using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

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

public sealed class ThematicForCurrencySettingsProvider(
    ThematicForCurrencyEventStorageModel storage, ThematicForCurrencyEventController books, ThematicForCurrencyLifetimeController lifetime)
{
    public int CurrentLevelCost => lifetime.IsActive ? GetCurrentLevelCost() : 0;

    public ThematicForCustomData GetThematicForCurrencyCustomData() => storage.CustomData ??= Parse(storage.Data.CustomDataJson);

    public int GetCurrentLevelCost()
    {
        if (GetThematicForCurrencyCustomData().TargetCurrencyCount is not [var first, ..] prices) return 0;
        var completed = books.GetCurrentCompletedLevelsCount();
        return completed < prices.Count ? prices[completed] : first;
    }

    public bool IsCurrentLevelStartFree() =>
        GetThematicForCurrencyCustomData().FreeRestartLevelEnabled && storage.Data.LastPurchasedLevelNumber > books.GetCurrentCompletedLevelsCount();

    static ThematicForCustomData Parse(string? json)
    {
        if (string.IsNullOrWhiteSpace(json)) return new();
        try
        {
            if (JsonConvert.DeserializeObject<ThematicForCustomData>(json) is { } data) return data;
        }
        catch (JsonException e)
        {
            Log.Warning(e.Message);
        }
        ProjectDebug.SendCrashlytics("Error while parsing ThematicForCustomData. Default custom data will be created");
        return new();
    }
}
