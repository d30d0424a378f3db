/*
 * Holds the opponent's settings as read from JSON; a key that is absent keeps the default given
 * here. The bot controller reads them each time it plans or makes a move.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Events.Duels;

/// <summary>How an opponent of one difficulty plays. Times are seconds.</summary>
public sealed class DuelTowersBotSettings
{
    [JsonProperty("difficulty")] public int Difficulty { get; set; }
    /// <summary>
    /// The wait is this value plus a random part between minus and plus ActionRandomDelta, then
    /// scaled. The defaults give 1100 to 1900 seconds before scaling.
    /// </summary>
    [JsonProperty("bot_action_interval")] public float ActionInterval { get; set; } = 1500;
    [JsonProperty("bot_action_random_delta")] public float ActionRandomDelta { get; set; } = 400;
    [JsonProperty("bot_rezezad_per_action")] public int CharactersPerAction { get; set; } = 1;
    [JsonProperty("bot_accuracy")] public float Accuracy { get; set; } = 0.15f;
    /// <summary>
    /// Rolled apart from Accuracy, but used only in a move that succeeds: with the defaults 0.15 *
    /// 0.05, or 0.75 percent of moves.
    /// </summary>
    [JsonProperty("bot_word_completion_chance")] public float WordCompletionChance { get; set; } = 0.05f;
    [JsonProperty("bot_speed_progress_scaling")] public List<DuelTowersBotSpeedScalingSettings> SpeedScalingSettings { get; set; } = [];
}

/// <summary>Stretches the opponent's pauses while the player has solved so many percent.</summary>
public sealed class DuelTowersBotSpeedScalingSettings
{
    [JsonProperty("player_progress_from")] public int PlayerProgressFrom { get; set; }
    [JsonProperty("player_progress_to")] public int PlayerProgressTo { get; set; }
    [JsonProperty("speed_progress_scaling")] public float SpeedScaling { get; set; }

    /// <summary>
    /// Both ends belong to the range. With 0 to 50 and 50 to 100, a progress of 50 fits both, and
    /// the bot takes the one listed first.
    /// </summary>
    public bool InRange(int progress) => progress >= PlayerProgressFrom && progress <= PlayerProgressTo;
}
