using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Flow.Palettes;

/// <summary>The text of palette files. A colour is "RRGGBBAA", a vector has the members x, y, z and w.</summary>
public static class PaletteJson
{
    static readonly JsonSerializerSettings s_settings = new()
    {
        Converters = [new ColorConverter(), new VectorConverter()],
        // A list in the file stands in place of the default one, and a null in the file for nothing.
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        NullValueHandling = NullValueHandling.Ignore,
        ContractResolver = FullLists.Instance,
    };

    /// <summary>Null for an empty file.</summary>
    /// <exception cref="JsonException">It is no palette.</exception>
    public static VelkPaletteVisualData? Read(string json) => Read<VelkPaletteVisualData>(json);

    /// <summary>For other files with colours in them.</summary>
    public static T? Read<T>(string json) where T : class => JsonConvert.DeserializeObject<T>(json, s_settings);

    public static string Write(object data) => JsonConvert.SerializeObject(data, Formatting.Indented, s_settings);

    /// <summary>Also reads the short forms of HTML, and the members r, g, b and a. One bad colour costs no palette: it is white.</summary>
    sealed class ColorConverter : JsonConverter<Color>
    {
        public override void WriteJson(JsonWriter writer, Color value, JsonSerializer serializer)
        {
            var bytes = (Color32)value;
            writer.WriteValue(Convert.ToHexString([bytes.R, bytes.G, bytes.B, bytes.A]));
        }

        public override Color ReadJson(JsonReader reader, Type objectType, Color existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var token = JToken.Load(reader);
            if (token is JObject parts) return new(Number(parts, "r"), Number(parts, "g"), Number(parts, "b"), Number(parts, "a", absent: 1));
            if (token.Type == JTokenType.String && Color.TryHex((string)token!, out var color)) return color;
            Log.Error($"Failed to parse color {reader.Path} : {token}");
            return Color.White;
        }
    }

    sealed class VectorConverter : JsonConverter
    {
        public override bool CanConvert(Type objectType) => objectType == typeof(Vector2) || objectType == typeof(Vector4);

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => serializer.Serialize(writer, value switch
        {
            Vector2 v => new { x = v.X, y = v.Y },
            Vector4 v => new { x = v.X, y = v.Y, z = v.Z, w = v.W },
            _ => (object?)null,
        });

        public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
        {
            var parts = JObject.Load(reader);
            var vector = new Vector4(Number(parts, "x"), Number(parts, "y"), Number(parts, "z"), Number(parts, "w"));
            return objectType == typeof(Vector4) ? vector : (object)new Vector2(vector.X, vector.Y);
        }
    }

    static float Number(JObject parts, string name, float absent = 0) => parts[name] switch
    {
        null => absent,
        { Type: JTokenType.Integer or JTokenType.Float } number => (float)number,
        var other => throw new JsonSerializationException($"\"{name}\" is no number: {other}"),
    };
}
