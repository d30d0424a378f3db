using Newtonsoft.Json;

namespace Zarnock.Game.Events.Shared;

/// <summary>Where the levels of a book lie, and how they fall into chapters.</summary>
public sealed class ThematicsEventRemoteData
{
    [JsonProperty("event_type")] public string EventsName { get; set; } = "";
    [JsonProperty("folder_name")] public string RootFolderName { get; set; } = "";
    [JsonProperty("config_name")] public string ConfigName { get; set; } = "";
    [JsonProperty("version")] public string Version { get; set; } = "";
    [JsonProperty("config_name_debug")] public string? ConfigNameDebug { get; set; }
    [JsonProperty("version_debug")] public string? VersionDebug { get; set; }
    [JsonProperty("level_data")] public ThematicsEventLevelInfoData? LevelData { get; set; }

    /// <summary>A book may have several sets of levels, which take turns: the version of a run begins with that of its set.</summary>
    public static ThematicsEventRemoteData? Find(List<ThematicsEventRemoteData>? books, string eventName, string runVersion = "")
    {
        var sets = books?.FindAll(data => data.EventsName == eventName);
        return sets?.Find(data => runVersion.StartsWith(data.Version, StringComparison.Ordinal)) ?? sets?.FirstOrDefault();
    }
}
