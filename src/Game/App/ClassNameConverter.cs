/*
 * Reads a class name from JSON and creates an object of that class, and writes an object back as
 * its class name alone, so its state is not kept.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zarnock.Game.App;

/// <summary>Makes an object whose class the settings name.</summary>
sealed class ClassNameConverter<T> : JsonConverter<T> where T : class
{
    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        try
        {
            // Constructors that are not public will do, but one without parameters is needed.
            return (T)Activator.CreateInstance(GameTypes.Find<T>(reader.GetString()!), nonPublic: true)!;
        }
        catch (InvalidDataException e)
        {
            throw new JsonException(e.Message, e);
        }
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteStringValue(value.GetType().Name);
}
