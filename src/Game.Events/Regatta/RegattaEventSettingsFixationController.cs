using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Regatta;

public sealed class RegattaBotsConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("regatta_bots_settings", typeof(List<RegattaBotSettings>))]
    public List<RegattaBotSettings> BotsSettings = [];
}

public sealed class RegattaEventSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    [JsonProperty("regatta_data")] public RegattaFixationSettingsData? FixationSettingsData { get; set; }
}

public sealed class RegattaFixationSettingsData
{
    [JsonProperty("regatta_remote_data")] public RegattaRemoteData? RegattaRemoteData { get; set; }
    [JsonProperty("bots_settings")] public List<RegattaBotSettings>? BotsSettings { get; set; }
}

public sealed class RegattaEventSettingsFixationController(RegattaRemoteConfig config, RegattaBotsConfig bots)
    : BaseEventSettingsFixationController<RegattaEventSettingsFixationStorageData>(EEventCategory.Regatta)
{
    protected override RegattaEventSettingsFixationStorageData GetDefaultSettings(string eventId) =>
        new() { EventId = eventId, FixationSettingsData = new() { RegattaRemoteData = config.RemoteData, BotsSettings = bots.BotsSettings } };

    protected override RegattaEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings)
    {
        var settings = Deserialize<RegattaFixationSettingsData>(additionalSettings);
        settings?.RegattaRemoteData?.IsRegattaEnabled = true;
        return new() { EventId = eventId, FixationSettingsData = settings };
    }
}
