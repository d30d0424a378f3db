using System.Text.Json.Nodes;

namespace Zarnock.Game.Services;

static class GrowthbookMerger
{
    /// <summary>The development's definitions, and those of production for the keys that it lacks. Nothing without production.</summary>
    public static string Merge(string production, string dev)
    {
        if (production == "" || dev == "" || dev == production) return production;
        var merged = JsonNode.Parse(dev)!;
        var features = (merged["features"] ??= new JsonObject()).AsObject();
        foreach (var (key, feature) in JsonNode.Parse(production)!["features"]?.AsObject() ?? []) features.TryAdd(key, feature?.DeepClone());
        return merged.ToJsonString();
    }
}
