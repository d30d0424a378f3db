using Newtonsoft.Json;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksEventSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    [JsonProperty("remote_data")] public FireworksRemoteData? RemoteData { get; set; }
}

public sealed class FireworksEventSettingsFixationController(FireworksRemoteConfig config)
    : BaseEventSettingsFixationController<FireworksEventSettingsFixationStorageData>(EEventCategory.Fireworks)
{
    protected override FireworksEventSettingsFixationStorageData GetDefaultSettings(string eventId) => new() { EventId = eventId, RemoteData = config.RemoteData };

    protected override FireworksEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings)
    {
        var settings = Deserialize<FireworksRemoteData>(additionalSettings);
        settings?.IsFireworksEnabled = true;
        return new() { EventId = eventId, RemoteData = settings };
    }
}
