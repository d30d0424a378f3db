using Newtonsoft.Json;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The ink: how much a player can hold, and how much comes back in how many minutes.</summary>
public sealed class QuoteChoiceChargesData
{
    /// <summary>The screen shows a drop for each.</summary>
    const int MostCharges = 20;

    [JsonProperty("quote_charge_max")] public int QuoteChargeMax { get; set => field = Math.Clamp(value, 0, MostCharges); } = 3;
    [JsonProperty("quote_charge_restore_time")] public int QuoteChargeRestoreTime { get; set; } = 240;
    [JsonProperty("quote_charge_restore_amount")] public int QuoteChargeRestoreAmount { get; set; } = 3;

    /// <summary>A video ends the wait.</summary>
    [JsonProperty("quote_charge_skip_available")] public bool QuoteChargeSkipAvailable { get; set; } = true;
}
