/*
 * Holds the weights as read from JSON. Moods and lengths have separate classes because their keys
 * differ, but both item types share one interface, so the data provider searches them with a
 * single generic method: first the theme's own entries, then the default weights, then a constant.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Events.QuoteChoice;

// How likely each mood and each length is: in all themes, or in one.

public sealed class QuoteChoiceMoodWeightData
{
    [JsonProperty("default_weights")] public QuoteChoiceMoodWeightItemData? DefaultWeights { get; set; }
}

public sealed class QuoteChoiceMoodWeightItemData : IQuoteChoiceWeights<EQuoteChoiceMood>
{
    /// <summary>
    /// Compared only for the custom entries; the default weights are used whatever stands here.
    /// </summary>
    [JsonProperty("bundle_id")] public string? BundleId { get; set; }
    [JsonProperty("weights")] public List<QuoteChoiceMoodWeight>? Weights { get; set; }

    /// <summary>
    /// The first match wins: with Deep listed as 10 and again as 40, the result is 10. Null entries
    /// are passed over.
    /// </summary>
    public int? FindWeight(EQuoteChoiceMood value) => Weights?.Find(weight => weight?.Mood == value)?.Weight;
}

public sealed class QuoteChoiceMoodWeight
{
    [JsonProperty("mood")] public EQuoteChoiceMood Mood { get; set; }
    [JsonProperty("weight")] public int Weight { get; set; }
}

public sealed class QuoteChoiceLengthWeightData
{
    [JsonProperty("default_weights")] public QuoteChoiceLengthWeightItemData? DefaultWeights { get; set; }
}

public sealed class QuoteChoiceLengthWeightItemData : IQuoteChoiceWeights<EQuoteChoiceLength>
{
    [JsonProperty("bundle_id")] public string? BundleId { get; set; }
    [JsonProperty("weights")] public List<QuoteChoiceLengthWeight>? Weights { get; set; }

    /// <summary>
    /// Null means that the length isn't named, which sends the search on; 0 is a weight and ends
    /// it.
    /// </summary>
    public int? FindWeight(EQuoteChoiceLength value) => Weights?.Find(weight => weight?.Length == value)?.Weight;
}

public sealed class QuoteChoiceLengthWeight
{
    [JsonProperty("length")] public EQuoteChoiceLength Length { get; set; }
    [JsonProperty("weight")] public int Weight { get; set; }
}

interface IQuoteChoiceWeights<TValue>
{
    string? BundleId { get; }

    int? FindWeight(TValue value);
}
