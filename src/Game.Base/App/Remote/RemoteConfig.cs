using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Linq;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.App;

/// <summary>
/// The settings of a part of the game. Fields with a marker can be changed from outside at the start:
/// <c>[RemoteBoolField("is_combo_enabled")] bool m_isEnabled;</c>
/// </summary>
public abstract class RemoteConfig : DataAsset
{
    static readonly List<RemoteConfig> s_loaded = [];

    /// <summary>All that are in use, for those who fill them.</summary>
    public static IReadOnlyList<RemoteConfig> Loaded => s_loaded;

    protected override void OnEnabled() => s_loaded.Add(this);
    protected override void OnDisabled() => s_loaded.Remove(this);

    /// <summary>The remote fields as a JSON object, by the keys under which they are looked up. Somebody reads it: what has a name stands there by it.</summary>
    public string GetConfigJson() =>
        JsonConvert.SerializeObject(this.GetRemappedData(), Formatting.Indented, new JsonSerializerSettings(RemoteField.JsonSettings) { Converters = [new StringEnumConverter()] });

    /// <summary>Sets the fields that a JSON object names. Those that it does not name stay.</summary>
    public void SetJsonToConfig(string json)
    {
        foreach (var (name, value) in JsonTree.Parse<JObject>(json))
            SetJsonToConfig(name, value!.Type == JTokenType.String ? (string)value! : value.ToString(Formatting.None));
    }

    public void SetJsonToConfig(string fieldName, string value) => this.SetJson(fieldName, value);
}
