using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zarnock.Game.Services;

/// <summary>
/// Whom a rule is for. Each member names an attribute and its value, or tests for it: <c>{ "lifetime": { "$gte": 3, "$lt": 7 } }</c>. All must hold;
/// "$or", "$and" and "$not" join whole conditions. A test that this version of the game doesn't know takes nobody in.
/// </summary>
static class FeatureCondition
{
    public static bool Holds(JsonObject condition, JsonObject attributes) => condition.All(member => member switch
    {
        { Key: "$or", Value: JsonArray any } => any.OfType<JsonObject>().Any(part => Holds(part, attributes)),
        { Key: "$and", Value: JsonArray all } => all.All(part => part is JsonObject inner && Holds(inner, attributes)),
        { Key: "$not", Value: JsonObject inner } => !Holds(inner, attributes),
        { Value: JsonObject tests } => tests.All(test => Passes(attributes[member.Key], test.Key, test.Value)),
        _ => Compare(attributes[member.Key], member.Value) == 0,
    });

    static bool Passes(JsonNode? value, string test, JsonNode? wanted) => test switch
    {
        "$eq" => Compare(value, wanted) == 0,
        "$ne" => Compare(value, wanted) != 0,
        "$lt" => Compare(value, wanted) < 0,
        "$lte" => Compare(value, wanted) <= 0,
        "$gt" => Compare(value, wanted) > 0,
        "$gte" => Compare(value, wanted) >= 0,
        "$vlt" => CompareVersions(value, wanted) < 0,
        "$vgte" => CompareVersions(value, wanted) >= 0,
        "$in" => wanted is JsonArray list && list.Any(item => Compare(value, item) == 0),
        "$nin" => wanted is JsonArray list && list.All(item => Compare(value, item) != 0),
        "$exists" => value is not null == (wanted?.GetValueKind() == JsonValueKind.True),
        _ => false,
    };

    /// <summary>Null when the two can't be compared. Amounts come as texts, so what is compared with a number is read as one.</summary>
    static int? Compare(JsonNode? value, JsonNode? wanted)
    {
        if (value is null || wanted is null) return value == wanted ? 0 : null;
        if (wanted.GetValueKind() != JsonValueKind.Number) return string.CompareOrdinal(value.ToPlainText(), wanted.ToPlainText());
        return double.TryParse(value.ToPlainText(), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number.CompareTo((double)wanted) : null;
    }

    static int? CompareVersions(JsonNode? value, JsonNode? wanted) =>
        Version.TryParse(value?.ToPlainText(), out var own) && Version.TryParse(wanted?.ToPlainText(), out var other) ? own.CompareTo(other) : null;
}
