using System.Globalization;
using Newtonsoft.Json;

namespace Zarnock.Game.App;

/// <summary>
/// A timestamp as the saves keep it, in 32 bits. Up to January 2038 it is its own number there; later ones count down from −2, and last until 2106.
/// −1 and the least number stand for "never".
/// </summary>
[JsonConverter(typeof(Converter))]
public readonly record struct StoredTimestamp : IComparable<StoredTimestamp>
{
    const long Last = 2L * int.MaxValue - 1;

    readonly int m_number;

    StoredTimestamp(long number) => m_number = (int)number;

    public static implicit operator long(StoredTimestamp stored) => stored.m_number is < -1 and > int.MinValue ? Turn(stored.m_number) : stored.m_number;

    public static implicit operator StoredTimestamp(long timestamp) => new(timestamp switch
    {
        < -1 => int.MinValue,
        > int.MaxValue => Turn(Math.Min(timestamp, Last)),
        _ => timestamp,
    });

    public int CompareTo(StoredTimestamp other) => ((long)this).CompareTo(other);

    public override string ToString() => ((long)this).ToString(CultureInfo.InvariantCulture);

    /// <summary>From a late timestamp to its number, and back.</summary>
    static long Turn(long value) => int.MaxValue - 1L - value;

    sealed class Converter : JsonConverter<StoredTimestamp>
    {
        public override void WriteJson(JsonWriter writer, StoredTimestamp value, JsonSerializer serializer) => writer.WriteValue(value);

        public override StoredTimestamp ReadJson(JsonReader reader, Type objectType, StoredTimestamp existingValue, bool hasExistingValue, JsonSerializer serializer) =>
            serializer.Deserialize<long>(reader);
    }
}
