using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.AdaptiveChest;

public sealed class AdaptiveChestRemoteConfig : RemoteConfig
{
    [RemoteBoolFieldGrowthbook("adaptive_chest_enabled")] public bool AdaptiveChestEnabled;
}

/// <summary>What the calendar says of a chain of runs, in the custom data of the first.</summary>
public sealed class AdaptiveChestRemoteData
{
    /// <summary>How many runs it may have in all.</summary>
    [JsonProperty("restart_count")] public int RestartCount { get; set; }

    /// <summary>Minutes from the end of one to the next.</summary>
    [JsonProperty("restart_delay")] public int RestartDelay { get; set; }

    /// <summary>Minutes that a video takes off.</summary>
    [JsonProperty("rw_restart_delay_decrease")] public int RestartDelayDecrease { get; set; }

    [JsonProperty("duration_hours")] public int DurationHours { get; set; }
}

public sealed class AdaptiveChestEventSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    [JsonProperty("adaptive_reward_data")] public EventAdaptiveRewardData? AdaptiveRewardData { get; set; }
    [JsonProperty("adaptive_chest_data")] public AdaptiveChestRemoteData? AdaptiveChestRemoteData { get; set; }
}

public sealed class AdaptiveChestEventSettingsFixationController(
    EventAdaptiveRewardConfig rewards, AdaptiveChestStorageModel storage, EventScheduleRemoteConfig schedule)
    : BaseEventSettingsFixationController<AdaptiveChestEventSettingsFixationStorageData>(EEventCategory.AdaptiveChest)
{
    /// <summary>A run that the calendar doesn't know is as the first of its chain.</summary>
    protected override AdaptiveChestEventSettingsFixationStorageData GetDefaultSettings(string eventId) => new()
    {
        EventId = eventId,
        AdaptiveRewardData = rewards.GetAdaptiveRewardData(EventsConstants.EventsNames.AdaptiveChest),
        AdaptiveChestRemoteData = Read<AdaptiveChestRemoteData>((schedule.GetEventById(eventId) ?? schedule.GetEventById(storage.ActivityData.StartId))?.CustomData),
    };

    protected override AdaptiveChestEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings)
    {
        var settings = Read<AdaptiveChestEventSettingsFixationStorageData>(additionalSettings);
        settings.EventId = eventId;
        return settings;
    }

    static T Read<T>(string? json) where T : new()
    {
        try
        {
            return Deserialize<T>(json ?? "") ?? new();
        }
        catch (JsonException e)
        {
            ProjectDebug.SendCrashlytics($"The settings of an adaptive chest can't be read: {e.Message}");
            return new();
        }
    }
}
