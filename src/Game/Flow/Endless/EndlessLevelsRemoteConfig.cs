using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

/// <summary>Endless levels for those who design them, as a list and as a text to hand on: JSON, plain or packed.</summary>
public sealed class EndlessLevelsRemoteConfig : RemoteConfig
{
    public enum SaveFormat
    {
        CompressJson = 0,
        Json = 1,
    }

    internal string m_levelsList = "", m_defaultLevels = "";

    /// <summary>What the list is made from, and where it is written to.</summary>
    internal string m_parseString = "";

    [JsonProperty("levels_list")] public List<EndlessLevelData> Levels { get; set; } = [];
    public SaveFormat CurrentSaveFormat { get; set; }

    /// <summary>What holds when there are no others.</summary>
    public string DefaultLevels => m_defaultLevels;

    /// <summary>As plain JSON; empty when there are none.</summary>
    public string LevelsList => Unpack(m_levelsList != "" ? m_levelsList : m_defaultLevels);

    public void ConvertConfigAssetToJson()
    {
        var json = JsonConvert.SerializeObject(Levels, Formatting.Indented);
        m_parseString = CurrentSaveFormat == SaveFormat.Json ? json : json.CompressToBase64();
    }

    /// <summary>A text that is no list of levels leaves the list as it is, and throws.</summary>
    public void ConvertJsonToConfigAsset()
    {
        try
        {
            Levels = LevelsJson.Read<List<EndlessLevelData>>(Unpack(m_parseString));
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidDataException)
        {
            Log.Error($"The text can't be converted into {nameof(EndlessLevelsRemoteConfig)}: {e.Message}");
            throw;
        }
    }

    static string Unpack(string text) => text.IsCompressedToBase64() ? text.DecompressFromBase64() : text;
}
