using Newtonsoft.Json;

namespace Zarnock.Game.Board;

public sealed class BombsMechanicParameters
{
    /// <summary>The moves that a revive gives, and one from an offer.</summary>
    [JsonProperty("revive_extra_moves")] public int ReveiveTimerIncrese { get; set; } = 3;
    [JsonProperty("revive_offer_extra_moves")] public int ReveiveOfferTimerIncrese { get; set; } = 3;

    /// <summary>From how many moves left a bomb warns.</summary>
    [JsonProperty("alert_activate_counter")] public int AlertActivateCount { get; set; } = 2;

    /// <summary>From how many moves left the next bomb comes forward.</summary>
    [JsonProperty("show_next_bomb_counter")] public int ShowNextBombCounter { get; set; } = 2;

    /// <summary>How many moves a hidden bomb waits once the one before it is defused.</summary>
    [JsonProperty("shown_next_bomb_delay")] public int ShowNextBombDelay { get; set; } = 1;
}
