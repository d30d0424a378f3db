/*
 * Fixes the reward weights and chain rules for a run, which the provider later reads back by event
 * id. By default they come from the reward config and the calendar's custom data; the first stream
 * brings its own as JSON.
 */
using Newtonsoft.Json;

namespace Zarnock.Game.Events.AdaptiveChest;

public sealed class AdaptiveChestEventSettingsFixationStorageData : BaseEventSettingsFixationStorageData
{
    /// <summary>
    /// If null, the provider takes the weights of the present reward config.
    /// </summary>
    [JsonProperty("adaptive_reward_data")] public EventAdaptiveRewardData? AdaptiveRewardData { get; set; }
    /// <summary>
    /// If null, the provider uses rules that are all 0, and a RestartCount of 0 allows no further
    /// run.
    /// </summary>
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

    /// <summary>
    /// The id of the run replaces whatever id the JSON holds.
    /// </summary>
    protected override AdaptiveChestEventSettingsFixationStorageData GetFirstStreamSettings(string eventId, string additionalSettings)
    {
        var settings = Read<AdaptiveChestEventSettingsFixationStorageData>(additionalSettings);
        settings.EventId = eventId;
        return settings;
    }

    /// <summary>
    /// Null text is read as empty and a null result becomes a new object, so callers can set its
    /// properties without a check.
    /// </summary>
    static T Read<T>(string? json) where T : new() => Deserialize<T>(json ?? "") ?? new();
}
