using System.Reflection;
using Zarnock.Engine;

namespace Zarnock.Game.App;

public static class RemoteConfigExtensions
{
    static readonly TypeNotes<(FieldInfo Field, RemoteField Marker)[]> s_fields = new(FindFields);

    /// <summary>Looks for the fields of all settings, and through the classes of those that are set by JSON.</summary>
    internal static void Prepare()
    {
        var fields = GameTypes.Of<RemoteConfig>().SelectMany(static type => s_fields[type]);
        JsonClasses.LookThrough(fields.Where(static field => field.Marker is AbstractRemoteJSONField).Select(static field => field.Field.FieldType), FullLists.Instance);
    }

    /// <summary>The fields that can be set from outside, with their markers, ready for this object.</summary>
    public static IEnumerable<(FieldInfo Field, RemoteField Marker)> GetRemoteFields(this RemoteConfig config) => config.GetRemoteFields<RemoteField>();

    /// <summary>Only those with a marker of a kind, such as <see cref="IGrowthbookRemoteField"/>.</summary>
    public static IEnumerable<(FieldInfo Field, RemoteField Marker)> GetRemoteFields<TMarker>(this RemoteConfig config)
    {
        foreach (var (field, marker) in s_fields[config.GetType()])
        {
            if (marker is not TMarker) continue;
            marker.SetNameSuffix(config as IAttributeSuffix);
            yield return (field, marker);
        }
    }

    /// <summary>The current values by their keys.</summary>
    public static Dictionary<string, object?> GetRemappedData(this RemoteConfig config) =>
        config.GetRemoteFields().ToDictionary(f => f.Marker.Name, f => f.Field.GetValue(config));

    /// <summary>Sets what is looked up under a key. A text that is no such value changes nothing and is logged.</summary>
    public static void SetJson(this RemoteConfig config, string fieldName, string value)
    {
        foreach (var (field, marker) in config.GetRemoteFields())
        {
            if (marker.Name != fieldName) continue;
            if (marker.TryParse(value, out var result)) field.SetValue(config, result);
            else Log.Error($"Failed parsing JSON value for field '{fieldName}'", config);
        }
    }

    static (FieldInfo, RemoteField)[] FindFields(Type type) =>
        [.. from field in type.GetAllInstanceMembers() let marker = field.GetCustomAttribute<RemoteField>() where marker is not null select (field, marker)];
}
