/*
 * Turns the stored settings text into prices and gifts and works out what the next level costs.
 * The parsed result is kept in the storage model until the text is replaced. Missing or unreadable
 * text gives default settings, not an exception.
 */
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencySettingsProvider(
    ThematicForCurrencyEventStorageModel storage, ThematicForCurrencyEventController books, ThematicForCurrencyLifetimeController lifetime)
{
    public int CurrentLevelCost => lifetime.IsActive ? GetCurrentLevelCost() : 0;

    public ThematicForCustomData GetThematicForCurrencyCustomData() => storage.CustomData ??= Parse(storage.Data.CustomDataJson);

    public int GetCurrentLevelCost()
    {
        if (GetThematicForCurrencyCustomData().TargetCurrencyCount is not [var first, ..] prices) return 0;
        var completed = books.GetCurrentCompletedLevelsCount();
        // With prices 10, 20 and 30, the cost is 10 after no completed level and 30 after two.
        // From three on it is the first price again, 10.
        return completed < prices.Count ? prices[completed] : first;
    }

    /// <summary>
    /// With 4 levels completed and level 5 bought, 5 &gt; 4 makes a retry free. Once it is won, 5
    /// &gt; 5 fails and the next level has to be paid for.
    /// </summary>
    public bool IsCurrentLevelStartFree() =>
        GetThematicForCurrencyCustomData().FreeRestartLevelEnabled && storage.Data.LastPurchasedLevelNumber > books.GetCurrentCompletedLevelsCount();

    static ThematicForCustomData Parse(string? json)
    {
        if (string.IsNullOrWhiteSpace(json)) return new();
        try
        {
            if (JsonConvert.DeserializeObject<ThematicForCustomData>(json, RemoteField.JsonSettings) is { } data) return data;
        }
        catch (JsonException e)
        {
            Log.Warning(e.Message);
        }
        // Reached after broken JSON, and also when the text is the word null, which deserializes
        // to null without an exception.
        ProjectDebug.SendCrashlytics("Error while parsing ThematicForCustomData. Default custom data will be created");
        return new();
    }
}
