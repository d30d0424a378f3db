/*
 * Carries the rules as JSON, both in the live config and in the record of a run, so a changed key
 * touches both. What the JSON omits keeps its initial value: the event is off, has no tiers and
 * sets no limit on rerolls for a video.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The rules of the event. A run keeps those with which it began.</summary>
public sealed class QuoteChoiceRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    [JsonProperty("level_to_available")] public int LevelToAvailable { get; set; }
    [JsonProperty("tutorial_enabled")] public bool IsTutorialEnabled { get; set; }
    [JsonProperty("finger_tutorial_enabled")] public bool IsFingerTutorialEnabled { get; set; }

    /// <summary>How many levels each takes.</summary>
    [JsonProperty("tiers", NullValueHandling = NullValueHandling.Ignore)] public List<int> Tiers { get; set; } = [];

    /// <summary>
    /// An explicit null in the JSON is skipped and the default object stays, which matters because
    /// the data provider reads the charges without a null check.
    /// </summary>
    [JsonProperty("quote_charge_data", NullValueHandling = NullValueHandling.Ignore)]
    public QuoteChoiceChargesData ChargesData { get; set; } = new();

    [JsonProperty("free_reroll_enabled")] public bool IsFreeRerollEnabled { get; set; } = true;
    /// <summary>
    /// Starts at 0, so the enabled flag alone gives no free reroll.
    /// </summary>
    [JsonProperty("free_reroll_count")] public int FreeRerollCount { get; set; }
    [JsonProperty("rv_reroll_enabled")] public bool IsRvRerollEnabled { get; set; } = true;

    /// <summary>Below zero there is no limit.</summary>
    [JsonProperty("reroll_limit")] public int RvRerollCount { get; set; } = -1;
    [JsonProperty("mood_weight_data")] public QuoteChoiceMoodWeightData? MoodWeightData { get; set; }
    [JsonProperty("length_weight_data")] public QuoteChoiceLengthWeightData? LengthWeightData { get; set; }
}
