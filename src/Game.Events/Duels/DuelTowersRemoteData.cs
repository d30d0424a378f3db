/*
 * Holds the switch, the entry level and the scoring of duels, read from JSON. A field missing
 * there keeps its initial value, so IsEnabled stays false unless it is given.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; }
    [JsonProperty("points_per_correct_letter")] public int ScorePerLetter { get; set; } = 1;
    /// <summary>
    /// Carries its own sign: the default is -1, not 1.
    /// </summary>
    [JsonProperty("points_per_wrong_letter")] public int ScorePerWrongLetter { get; set; } = -1;
    [JsonProperty("points_per_hint")] public int ScorePerHint { get; set; } = 1;

    /// <summary>For each character of a word that is finished.</summary>
    [JsonProperty("points_per_correct_word")] public int ScorePerWord { get; set; } = 1;

    [JsonProperty("revive_additional_score")] public int ReviveAdditionalScore { get; set; } = 5;
}
