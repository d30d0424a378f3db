using System.Buffers;
using System.Text.Json;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Assets;

/// <summary>Small values kept by name. What changed in a frame is written when the frame is over.</summary>
public static class Preferences
{
    static PreferencesFile? s_file;

    /// <summary>Ends when all changes are on the disk, or can't be written now.</summary>
    public static Task Saving => File.Saving;

    static PreferencesFile File
    {
        get
        {
            var path = Path.Combine(Folders.Persistent, "preferences.json");
            if (s_file is { } file && file.Host == GameHost.Current)
            {
                if (file.Path == path) return file;
                // Another profile has preferences of its own.
                file.Flush();
            }
            // A new start reads what the last one has written.
            return s_file = new(path);
        }
    }

    public static bool Has(string key) => File.Get(key) is not null;

    /// <summary>The default stands for a missing value and for one of another kind.</summary>
    public static int GetInt(string key, int defaultValue = 0) => File.Get(key) switch
    {
        int number => number,
        float number when number == (int)number => (int)number,
        _ => defaultValue,
    };

    public static float GetFloat(string key, float defaultValue = 0) => File.Get(key) switch
    {
        float number => number,
        int number => number,
        _ => defaultValue,
    };

    public static string GetString(string key, string defaultValue = "") => File.Get(key) as string ?? defaultValue;

    public static void SetInt(string key, int value) => File.Set(key, value);

    /// <summary>What is no finite number is refused: no file could hold it, nor anything beside it.</summary>
    public static void SetFloat(string key, float value) => File.Set(key, float.IsFinite(value) ? value : throw new ArgumentOutOfRangeException(nameof(value)));

    public static void SetString(string key, string value) => File.Set(key, value);

    public static void Delete(string key) => File.Remove(key);
    public static void DeleteAll() => File.Clear();

    /// <summary>Writes the changes now, before returning.</summary>
    public static void Flush() => File.Flush();

    internal static void Serialize(IBufferWriter<byte> content, SortedDictionary<string, object> values)
    {
        using var json = new Utf8JsonWriter(content, new JsonWriterOptions { Indented = true });
        json.WriteStartObject();
        foreach (var (key, value) in values)
        {
            if (value is int whole) json.WriteNumber(key, whole);
            else if (value is float number) json.WriteNumber(key, number);
            else json.WriteString(key, (string)value);
        }
        json.WriteEndObject();
    }

    internal static SortedDictionary<string, object> Parse(byte[] content)
    {
        using var document = JsonDocument.Parse(content);
        var values = new SortedDictionary<string, object>(StringComparer.Ordinal);
        foreach (var property in document.RootElement.EnumerateObject())
        {
            if (property.Value.ValueKind != JsonValueKind.Number) values[property.Name] = property.Value.GetString() ?? "";
            else if (property.Value.TryGetInt32(out var whole)) values[property.Name] = whole;
            // A number that is too large is left out: it could never be written again, and all others would be stuck with it.
            else if (property.Value.GetSingle() is var number && float.IsFinite(number)) values[property.Name] = number;
        }
        return values;
    }
}
