using System.Globalization;
using Newtonsoft.Json;
using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>
/// How far a number from outside may go, either way. Where it says how many things are made, one for each would take all memory: say so there.
/// </summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class UpToAttribute(int most) : Attribute
{
    public int Most => most;
}

/// <summary>Keeps the numbers of JSON from outside within their limits, all of them: nobody has to think of it where a new one is read.</summary>
sealed class OutsideNumbers(int most) : JsonConverter
{
    /// <summary>As many seconds are eleven days, as many coins more than anybody spends, and a loop of them is over before anybody sees it.</summary>
    public const int Usual = 1_000_000;

    static readonly OutsideNumbers s_usual = new(Usual);

    public override bool CanWrite => false;

    /// <summary>Null for what is no number, and for long ones, which tell moments.</summary>
    public static OutsideNumbers? Of(Type type) => s_usual.CanConvert(type) ? s_usual : null;

    /// <param name="name">What it is called there.</param>
    public static double Limit(double number, string name, int most = Usual)
    {
        if (Math.Abs(number) <= most) return number;
        Log.Warning($"\"{name}\" is {number.ToString(CultureInfo.InvariantCulture)}, and counts as {most}: no number from outside may be larger there.");
        return Math.Clamp(number, -most, most);
    }

    public override bool CanConvert(Type type) =>
        (Nullable.GetUnderlyingType(type) ?? type) is var plain && (plain == typeof(int) || plain == typeof(float) || plain == typeof(double));

    public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null && (existing is not null || Nullable.GetUnderlyingType(type) is not null)) return existing;
        if (!double.TryParse(Convert.ToString(reader.Value, CultureInfo.InvariantCulture), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            || double.IsNaN(number))
            throw new JsonSerializationException($"\"{reader.Value}\" at {reader.Path} is no number.");
        number = Limit(number, reader.Path, most);
        var plain = Nullable.GetUnderlyingType(type) ?? type;
        if (plain == typeof(double)) return number;
        if (plain == typeof(float)) return (float)number;
        return number == Math.Truncate(number) ? (int)number : throw new JsonSerializationException($"{number} at {reader.Path} is no whole number.");
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
}
