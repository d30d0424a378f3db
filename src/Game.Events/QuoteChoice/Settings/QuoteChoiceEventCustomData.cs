using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>What the calendar says of one run: which sayings it has, and what it does otherwise than the rules.</summary>
public sealed class QuoteChoiceEventCustomData
{
    [JsonProperty("config_name")] public string? ConfigName { get; set; }
    [JsonProperty("version")] public string? Version { get; set; }
    [JsonProperty("first_quote_data")] public QuoteChoiceFirstQuoteData? FirstQuoteData { get; set; }
    [JsonProperty("custom_mood_weights")] public List<QuoteChoiceMoodWeightItemData>? CustomMoodWeights { get; set; }
    [JsonProperty("custom_length_weights")] public List<QuoteChoiceLengthWeightItemData>? CustomLengthWeights { get; set; }

    /// <summary>What can't be read says nothing.</summary>
    public static QuoteChoiceEventCustomData CreateData(string json)
    {
        try
        {
            return string.IsNullOrWhiteSpace(json) ? new() : LevelsJson.Read<QuoteChoiceEventCustomData>(json);
        }
        catch (JsonException)
        {
            ProjectDebug.SendCrashlytics("Error while parsing QuoteChoiceEventCustomData. Default custom data will be created");
            return new();
        }
    }
}

/// <summary>Where the first spin of a run stops.</summary>
public sealed class QuoteChoiceFirstQuoteData
{
    [JsonProperty("first_quote_enabled")] public bool IsEnabled { get; set; } = true;
    [JsonProperty("first_theme_id")] public string BundleId { get; set; } = "";
    [JsonProperty("first_mood")] public EQuoteChoiceMood Mood { get; set; }
    [JsonProperty("first_length")] public EQuoteChoiceLength Length { get; set; }
    [JsonProperty("first_quote_reroll_enabled")] public bool IsRerollEnabled { get; set; } = true;
}
