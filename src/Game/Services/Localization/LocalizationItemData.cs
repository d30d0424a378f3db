using Newtonsoft.Json;

namespace Zarnock.Game.Services;

/// <summary>A table of texts on the server, which mends or adds to those that came with the game.</summary>
public sealed class LocalizationItemData
{
    [JsonProperty("id")] public string Id = "";

    /// <summary>Nothing is fetched: the last table that was stays in use.</summary>
    [JsonProperty("user_local_file")] public bool UseLocalFile;
    [JsonProperty("remote_path")] public string RemotePath = "";
    [JsonProperty("version")] public string Version = "";
    [JsonProperty("folder_name")] public string FolderName = "";
}
