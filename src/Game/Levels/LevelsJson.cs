using Newtonsoft.Json;

namespace Zarnock.Game.Levels;

/// <summary>How levels are read and written. What is null or missing keeps its default.</summary>
public static class LevelsJson
{
    static readonly JsonSerializerSettings s_settings = new() { NullValueHandling = NullValueHandling.Ignore };

    /// <exception cref="JsonException">The text is something else.</exception>
    public static T Read<T>(string text) where T : class =>
        JsonConvert.DeserializeObject<T>(text, s_settings) ?? throw new JsonSerializationException("The text is empty.");

    public static string Write(object levels) => JsonConvert.SerializeObject(levels, s_settings);
}
