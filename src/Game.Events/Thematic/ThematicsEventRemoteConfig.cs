using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Thematic;

/// <summary>The levels of the picture books.</summary>
public sealed class ThematicsEventRemoteConfig : RemoteConfig
{
    public string LevelFormat = ".txt";

    [RemoteStringFieldGrowthbook("thematics_levels_loader_url")] public string LevelsLoaderUrl = "";

    [RemoteJSONFieldGrowthbook("thematic_event_data_list", typeof(List<ThematicsEventRemoteData>))]
    internal List<ThematicsEventRemoteData> m_thematicEventData = [];

    public ThematicsEventRemoteData? GetData(string eventName, string runVersion = "") => ThematicsEventRemoteData.Find(m_thematicEventData, eventName, runVersion);

    /// <summary>Levels that a run of this version doesn't have, if the book has any.</summary>
    public ThematicsEventRemoteData? GetOtherData(string eventName, string runVersion) =>
        GetData(eventName, runVersion) is var own && m_thematicEventData.Find(data => data.EventsName == eventName && data != own) is { } other ? other : own;
}
