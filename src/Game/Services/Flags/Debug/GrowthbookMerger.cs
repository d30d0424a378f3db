using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zarnock.Game.Services;

static class GrowthbookMerger
{
    /// <summary>
    /// The development's definitions, and those of production for the keys that it lacks. Nothing without production, and production alone where an answer
    /// holds no definitions: a page that asks for a login, say.
    /// </summary>
    public static string Merge(string production, string dev)
    {
        if (production == "" || dev == "" || dev == production) return production;
        try
        {
            var merged = JsonNode.Parse(dev)!.AsObject();
            var features = (merged["features"] ??= new JsonObject()).AsObject();
            foreach (var (key, feature) in JsonNode.Parse(production)!["features"]?.AsObject() ?? []) features.TryAdd(key, feature?.DeepClone());
            return merged.ToJsonString();
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            return production;
        }
    }
}
