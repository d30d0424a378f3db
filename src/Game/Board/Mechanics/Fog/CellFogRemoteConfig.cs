using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Board;

public enum ECellFogType
{
    /// <summary>Lifts when a letter beside it is found.</summary>
    Light = 0,
    /// <summary>Lifts when the same letter is found elsewhere.</summary>
    Hard = 1,
}

public sealed class CellFogRemoteData
{
    [JsonProperty("is_enabled")] public bool IsEnabled { get; set; }

    /// <summary>For all levels.</summary>
    [JsonProperty("type")] public ECellFogType FogType { get; set; }
    [JsonProperty("show_preview_every_level")] public bool ShowPreviewEveryLevel { get; set; }
}

public sealed class CellFogRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("fog_remote_data", typeof(CellFogRemoteData))] internal CellFogRemoteData m_remoteData = new();

    public CellFogRemoteData RemoteData => m_remoteData;
}
