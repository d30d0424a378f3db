using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

public enum EWordCurtainType
{
    /// <summary>Opens with the keys that other words carry.</summary>
    Crystal = 0,

    /// <summary>Opens when the letters of its numbers are found.</summary>
    Index = 1,
}

public sealed class WordCurtainRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    [JsonProperty("show_preview_every_level")] public bool ShowPreviewEveryLevel { get; set; }
}

/// <summary>What tells which keys belong to which curtain: a shape as well as a colour.</summary>
public readonly record struct CrystalWordCurtainVisualData(string Icon, Color BorderColor);

public sealed class WordCurtainConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("word_curtain_remote_data", typeof(WordCurtainRemoteData))] internal WordCurtainRemoteData m_remoteData = new();

    public WordCurtainRemoteData RemoteData => m_remoteData;

    /// <summary>The curtains of a board take them in turn.</summary>
    [JsonIgnore]
    public IReadOnlyList<CrystalWordCurtainVisualData> CrystalWordCurtainVisualDataList { get; } =
        [new("diamond", Kit.Gold), new("heart-full", Color.Hex("EE8577")), new("star-full", Color.Hex("5FB8A8"))];
}
