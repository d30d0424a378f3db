using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zarnock.Game.App;

/// <summary>JSON for those who look into it themselves. Every text stays as it is written, also one that looks like a date.</summary>
public static class JsonTree
{
    static readonly JsonSerializerSettings s_settings = new() { DateParseHandling = DateParseHandling.None };

    /// <exception cref="JsonException">It is no JSON, or of another kind.</exception>
    public static T Parse<T>(string json) where T : JToken =>
        JsonConvert.DeserializeObject<T>(json, s_settings) ?? throw new JsonSerializationException($"There is no {typeof(T).Name}.");
}
