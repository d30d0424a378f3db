using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.DebugTools;

/// <summary>How a tester has arranged the debug console. It lies in a file of its own, which outlasts a cleared save.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed class DebugSettingsWrapper
{
    /// <summary>The names of the favourites, also of those whose page is not there now.</summary>
    public List<string> Items = [];
    public float Scale = BasePellorDebugUI.DefaultScale;
    public float FavoritesPositionX, FavoritesPositionY;
    public float OpenButtonOffsetX, OpenButtonOffsetY;
    public float ConsoleFontSize = PellorDebugConsole.DefaultFontSize;

    /// <summary>0 until one is chosen.</summary>
    public float ConsoleDetailHeight;

    string? m_path;

    /// <summary>The usual settings, where the file has none.</summary>
    public static DebugSettingsWrapper Load(string path)
    {
        var settings = new DebugSettingsWrapper();
        try
        {
            settings = Read(path) ?? settings;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"Failed to load debug settings: {e.Message}");
        }
        if (!(settings.Scale > 0)) settings.Scale = BasePellorDebugUI.DefaultScale;
        if (!(settings.ConsoleFontSize > 0)) settings.ConsoleFontSize = PellorDebugConsole.DefaultFontSize;
        settings.m_path = path;
        return settings;
    }

    public void Save()
    {
        if (m_path is null) return;
        try
        {
            // A file that was edited by hand, and badly, is not written over.
            Read(m_path);
            SafeFile.Write(m_path, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(this, Formatting.Indented)));
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"Failed to save debug settings: {e.Message}");
        }
    }

    static DebugSettingsWrapper? Read(string path) => !File.Exists(path) ? null
        : JsonConvert.DeserializeObject<DebugSettingsWrapper>(File.ReadAllText(path), new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore });
}
