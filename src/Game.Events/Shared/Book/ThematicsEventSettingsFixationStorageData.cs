/*
 * Keeps, among an event's fixed settings, its name and the remote data of its book, as JSON.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Events.Shared;

public class ThematicsEventSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    [JsonProperty("event_name")] public string EventName { get; set; } = "";

    // Saves have it under this name.
    [JsonProperty("regatta_remote_data")] public virtual ThematicsEventRemoteData? RemoteData { get; set; }
}
