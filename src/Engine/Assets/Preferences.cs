using System.Text.Json;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Assets;

/// <summary>Small values kept by name. What changed in a frame is written when the frame is over.</summary>
public static class Preferences
{
    static GameHost? s_host;
    static string s_path = "";
    static SortedDictionary<string, object> s_values = [];
    static bool s_isChanged;
    static Task s_writing = Task.CompletedTask;

    public static bool Has(string key) => Values.ContainsKey(key);

    /// <summary>The default stands for a missing value and for one of another kind.</summary>
    public static int GetInt(string key, int defaultValue = 0) => Values.GetValueOrDefault(key) switch
    {
        int number => number,
        float number when number == (int)number => (int)number,
        _ => defaultValue,
    };

    public static float GetFloat(string key, float defaultValue = 0) => Values.GetValueOrDefault(key) switch
    {
        float number => number,
        int number => number,
        _ => defaultValue,
    };

    public static string GetString(string key, string defaultValue = "") => Values.GetValueOrDefault(key) as string ?? defaultValue;

    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, value);
    public static void SetString(string key, string value) => Set(key, value);

    public static void Delete(string key) => s_isChanged |= Values.Remove(key);

    public static void DeleteAll()
    {
        s_isChanged |= Values.Count > 0;
        Values.Clear();
    }

    /// <summary>Writes the changes now, before returning.</summary>
    public static void Flush()
    {
        s_writing.Wait();
        if (!s_isChanged) return;
        s_isChanged = false;
        Write(s_path, Serialize());
    }

    static SortedDictionary<string, object> Values
    {
        get
        {
            if (s_host != GameHost.Current)
            {
                // A new start reads what the last one has written.
                (s_host, s_path, s_isChanged) = (GameHost.Current, "", false);
                s_host.Loop.EndOfFrame.Add(SaveChanges);
            }
            // Another profile has preferences of its own.
            var path = Path.Combine(Folders.Persistent, "preferences.json");
            if (s_path != path)
            {
                Flush();
                s_path = path;
                s_values = SafeFile.TryRead(path, Parse) ?? [];
            }
            return s_values;
        }
    }

    static void Set(string key, object value)
    {
        var values = Values;
        if (values.TryGetValue(key, out var known) && known.Equals(value)) return;
        values[key] = value;
        s_isChanged = true;
    }

    static void SaveChanges()
    {
        if (!s_isChanged || !s_writing.IsCompleted) return;
        s_isChanged = false;
        s_writing = StartWriting(s_path, Serialize());
    }

    /// <summary>Apart from the method above, which would take memory for this one's variables in every frame.</summary>
    static Task StartWriting(string path, byte[] content) => Background.Run(() => Write(path, content));

    static void Write(string path, byte[] content)
    {
        try
        {
            SafeFile.Write(path, content);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(new(LogSeverity.Error, $"The preferences can't be saved: {e.Message}", e));
        }
    }

    static byte[] Serialize()
    {
        using var content = new MemoryStream();
        using (var json = new Utf8JsonWriter(content, new JsonWriterOptions { Indented = true }))
        {
            json.WriteStartObject();
            foreach (var (key, value) in s_values)
            {
                if (value is int whole) json.WriteNumber(key, whole);
                else if (value is float number) json.WriteNumber(key, number);
                else json.WriteString(key, (string)value);
            }
            json.WriteEndObject();
        }
        return content.ToArray();
    }

    static SortedDictionary<string, object> Parse(byte[] content)
    {
        using var document = JsonDocument.Parse(content);
        var values = new SortedDictionary<string, object>(StringComparer.Ordinal);
        foreach (var property in document.RootElement.EnumerateObject())
        {
            values[property.Name] = property.Value.ValueKind != JsonValueKind.Number ? property.Value.GetString() ?? ""
                : property.Value.TryGetInt32(out var whole) ? whole : property.Value.GetSingle();
        }
        return values;
    }
}
