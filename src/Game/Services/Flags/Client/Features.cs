using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zarnock.Game.Services;

/// <summary>What the flag service publishes: for each key a value, and the rules by which some players get another.</summary>
/// <example><code>
/// { "status": 200, "features": { "start_hint_count": { "defaultValue": 3, "rules": [
///     { "condition": { "country": { "$in": ["DE", "FR"] } }, "force": 5 },
///     { "key": "more-hints", "variations": [3, 6], "weights": [0.8, 0.2], "meta": [{ "name": "few" }, { "name": "many" }] } ] } } }
/// </code></example>
public sealed record FeaturesResult(int Status, Dictionary<string, Feature>? Features, DateTimeOffset DateUpdated)
{
    /// <summary>Null for a text that holds nothing.</summary>
    /// <exception cref="Exception">The text has another form.</exception>
    public static FeaturesResult? Parse(string text) => JsonNode.Parse(text) is not { } root ? null : new(
        (int?)root["status"] ?? 0,
        root["features"]?.AsObject().Where(entry => entry.Value is not null).ToDictionary(entry => entry.Key, entry => Feature.From(entry.Value!)),
        (DateTimeOffset?)root["dateUpdated"] ?? default);
}

/// <summary>The first rule that takes the player in decides; without one the default holds.</summary>
public sealed record Feature(JsonNode? DefaultValue, FeatureRule[] Rules)
{
    internal static Feature From(JsonNode node) => new(node["defaultValue"], [.. node["rules"]?.AsArray().Select(rule => FeatureRule.From(rule!)) ?? []]);
}

/// <summary>Gives those who meet the condition a value, or sends them into an experiment.</summary>
/// <param name="Coverage">The share of them, from 0 to 1, that is taken in.</param>
/// <param name="HashAttribute">The attribute that tells players apart when lots are drawn.</param>
public sealed record FeatureRule(JsonObject? Condition, double Coverage, string HashAttribute, JsonNode? Force, Experiment? Experiment)
{
    internal static FeatureRule From(JsonNode node)
    {
        var (coverage, attribute) = ((double?)node["coverage"] ?? 1, (string?)node["hashAttribute"] ?? "id");
        var experiment = node["variations"] is not JsonArray variations ? null : new Experiment((string?)node["key"] ?? "", [.. variations])
        {
            Weights = [.. node["weights"]?.AsArray().Select(weight => (double)weight!) ?? []],
            Names = [.. node["meta"]?.AsArray().Select(meta => (string?)meta?["name"]) ?? []],
            Coverage = coverage,
            HashAttribute = attribute,
        };
        return new(node["condition"]?.AsObject(), coverage, attribute, node["force"], experiment);
    }
}

/// <summary>Players are shared out among variations, each always to the same.</summary>
public sealed record Experiment(string Key, JsonNode?[] Variations)
{
    /// <summary>How large the groups are to each other. Unless there is one for each variation, all are equal.</summary>
    public double[] Weights { get; init; } = [];
    public string?[] Names { get; init; } = [];
    public double Coverage { get; init; } = 1;
    public string HashAttribute { get; init; } = "id";
}

/// <summary>Who is left out of an experiment has its first variation.</summary>
public sealed record ExperimentResult(bool InExperiment, int VariationId, JsonNode? Value);

public sealed record FeatureResult(JsonNode? Value, Experiment? Experiment = null, ExperimentResult? ExperimentResult = null);

static class JsonNodeExtensions
{
    /// <summary>A text without its quotes; anything else as it is written.</summary>
    public static string ToPlainText(this JsonNode node) => node.GetValueKind() == JsonValueKind.String ? (string)node! : node.ToJsonString();
}
