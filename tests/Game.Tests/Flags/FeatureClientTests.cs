/*
 * Checks how FeatureClient evaluates a feature by its rules. Client builds one from JSON text with
 * a single feature "f", whose default is 1 and which has one rule, so a value of 1 means that the
 * rule was passed over. The tests cover conditions, the sharing out of players by weights, and a
 * tester's own choice through the decorator.
 */
using System.Text.Json.Nodes;
using Zarnock.Game.Services;

namespace Zarnock.Game.Tests.Flags;

public sealed class FeatureClientTests
{
    /// <summary>
    /// LTV is a number written as text and must still be compared as one, since "10.5" sorts before
    /// "9" as text. Likewise version 2.10.0 is above 2.9.0, and a campaign of null counts as not
    /// existing.
    /// </summary>
    const string Player = """{ "country": "DE", "lifetime": 5, "LTV": "10.5", "paid": true, "app_version": "2.10.0", "campaign": null }""";

    /// <summary>
    /// A missing attribute, text compared with a number and an unknown operator leave the condition
    /// unmet and don't throw.
    /// </summary>
    [Theory]
    [InlineData("""{ "country": "DE", "paid": true }""", true)]
    [InlineData("""{ "country": "DE", "paid": false }""", false)]
    [InlineData("""{ "lifetime": { "$gte": 5, "$lt": 7 } }""", true)]
    [InlineData("""{ "lifetime": { "$gt": 5 } }""", false)]
    [InlineData("""{ "LTV": { "$gt": 9 } }""", true)]
    [InlineData("""{ "country": { "$in": ["FR", "DE"] }, "lifetime": { "$nin": [1, 2] } }""", true)]
    [InlineData("""{ "app_version": { "$vgte": "2.9.0" } }""", true)]
    [InlineData("""{ "$or": [{ "country": "FR" }, { "$not": { "paid": false } }] }""", true)]
    [InlineData("""{ "$and": [{ "country": "DE" }, { "campaign": { "$exists": true } }] }""", false)]
    [InlineData("""{ "unknown": { "$lt": 3 } }""", false)]
    [InlineData("""{ "country": { "$lt": 3 } }""", false)]
    [InlineData("""{ "country": { "$sounds_like": "DE" } }""", false)]
    public void A_rule_is_for_those_who_meet_its_condition(string condition, bool isMet) =>
        Assert.Equal(isMet ? 2 : 1, (int)Client($$"""{ "condition": {{condition}}, "force": 2 }""", Player).EvalFeature("f").Value!);

    [Fact]
    public void Players_are_shared_out_by_the_weights_and_keep_their_group_when_more_are_taken_in()
    {
        int[] Groups(string coverage) => [.. Enumerable.Range(0, 4000).Select(id =>
            (int)Client($$"""{ "variations": [10, 20], "weights": [0.8, 0.2], "coverage": {{coverage}} }""", $$"""{ "id": "{{id}}" }""").EvalFeature("f").Value!)];
        var (some, all) = (Groups("0.5"), Groups("1"));

        Assert.InRange(some.Count(value => value == 1), 1900, 2100);
        // A share of 0.2 of 4000 players is 800, and the range allows a tenth either way. With
        // half coverage about 2000 keep the default.
        Assert.InRange(all.Count(value => value == 20), 720, 880);
        // Whoever had a group at half coverage has the same one at full coverage; only those who
        // had the default may change.
        Assert.DoesNotContain(some.Zip(all), pair => pair.First != 1 && pair.First != pair.Second);
    }

    [Fact]
    public void A_group_is_told_once_and_a_tester_can_choose_another()
    {
        // Weights of 1 and 0 put the player into group 0 for certain, so a value of 20 can only
        // come from the tester's choice.
        var (client, told) = (Client("""{ "key": "test", "variations": [10, 20], "weights": [1, 0] }""", """{ "id": "a" }"""), new List<string>());
        client.TrackingCallback = (experiment, result) => told.Add($"{experiment.Key} {result.VariationId}");
        int Value(int group) => (int)new GrowthbookABTestDecorator(client, new Choice { DebugTestGroup = group }).EvalFeature("f").Value!;

        // -1 leaves the client's own group, 1 picks the second variation, and 5 lies beyond the
        // last one and is taken as the last.
        Assert.Equal([10, 20, 20], [Value(-1), Value(1), Value(5)]);
        // Only the client's own group is told; the two chosen by the tester add nothing.
        Assert.Equal(["test 0"], told);
    }

    static FeatureClient Client(string rule, string attributes) => new()
    {
        Features = FeaturesResult.Parse($$"""{ "features": { "f": { "defaultValue": 1, "rules": [{{rule}}] } } }""")!.Features!,
        Attributes = JsonNode.Parse(attributes)!.AsObject(),
    };

    sealed class Choice : IABTestService
    {
        public int DebugTestGroup { get; set; }
    }
}
