/*
 * Fixes the settings of one category's events by event id, as JSON in the saved storage, so that a
 * change in the remote settings doesn't reach an event that runs. TryRecordEventSettings writes a
 * record, GetRecordedSettings reads it and ClearRecordedEventSettings drops it. A read first
 * passes through LogRecordedSettings, which replaces a record whose version differs from the
 * schedule's. Subclasses supply the settings: GetFirstStreamSettings is asked first,
 * GetDefaultSettings second.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events;

public class BaseEventSettingsFixationStorageData
{
    [JsonProperty("event_id")] public string EventId { get; set; } = "";
    [JsonProperty("custom_data")] public string? CustomData { get; set; }
}

/// <summary>The settings of one category's events. Only a new version of an event changes them while it runs.</summary>
public abstract class BaseEventSettingsFixationController<TData>(EEventCategory category) : IEventSettingsFixationController
    where TData : BaseEventSettingsFixationStorageData
{
    (EventSettingsFixationStorageItemData Record, TData? Settings)? m_cached;

    [Inject] EventSettingsFixationStorageModel Storage { get; set; } = null!;
    [Inject] EventScheduleRemoteConfig Schedule { get; set; } = null!;
    [Inject] IEventFirstStreamModule FirstStream { get; set; } = null!;

    Dictionary<string, EventSettingsFixationStorageItemData> Records => Storage.Data.RecordedEventSettings;

    public T? GetRecordedSettings<T>(string eventId) where T : BaseEventSettingsFixationStorageData => GetRecordedSettings(eventId) as T;

    public TData? GetRecordedSettings(string eventId)
    {
        LogRecordedSettings(eventId);
        // Without a record, the settings as they are now are returned and nothing is written.
        if (!Records.TryGetValue(eventId, out var record)) return GetCurrentSettings(eventId);
        // Only the last record read is kept in parsed form. Records are compared by reference, so
        // one that was replaced under the same id is parsed again; a record changed in place would
        // not be.
        if (m_cached?.Record != record) m_cached = (record, Deserialize<TData>(record.Settings));
        return m_cached.Value.Settings;
    }

    public void TryRecordEventSettings(string eventId)
    {
        // A record that exists wins, so a second call changes nothing. Where there are no
        // settings, no record is made.
        if (Records.ContainsKey(eventId) || GetCurrentSettings(eventId) is not { } settings) return;
        var json = JsonConvert.SerializeObject(settings, SaveJson.Indented);
        Records[eventId] = new() { Version = GetEventVersion(eventId), EventCategory = category, Settings = json };
        Storage.Save();
    }

    public void ClearRecordedEventSettings(string eventId)
    {
        if (Records.Remove(eventId)) Storage.Save();
    }

    /// <summary>
    /// The entry for new players goes before the general schedule. A missing version counts as "0",
    /// since an empty result stands for an event that no schedule knows.
    /// </summary>
    public virtual string GetEventVersion(string eventId) =>
        (FirstStream.GetFirstStreamScheduleData(eventId), Schedule.GetEventById(eventId)) switch
        {
            ({ } first, _) => string.IsNullOrEmpty(first.EventVersion) ? "0" : first.EventVersion,
            (_, { } entry) => entry.EventVersion ?? "0",
            _ => "",
        };

    public void LogRecordedSettings(string eventId)
    {
        var version = GetEventVersion(eventId);
        // A record of version "1" stays while the schedule says "1" or no longer knows the event,
        // and is replaced when it says "2".
        if (version == "" || !Records.TryGetValue(eventId, out var record) || record.Version == version) return;
        // The old record must go first, because TryRecordEventSettings leaves an existing one
        // alone.
        Records.Remove(eventId);
        TryRecordEventSettings(eventId);
    }

    /// <summary>From the remote settings as they are now. Null where there is nothing to keep.</summary>
    protected abstract TData? GetDefaultSettings(string eventId);

    /// <summary>From what the schedule of new players says about the event, as JSON. Null for an event that takes nothing from there.</summary>
    protected abstract TData? GetFirstStreamSettings(string eventId, string additionalSettings);

    protected string GetEventName(string eventId) =>
        Schedule.GetEventById(eventId)?.EventName ?? FirstStream.GetFirstStreamScheduleData(eventId)?.EventName ?? "";

    /// <summary>Null for what can't be read: the present settings then hold.</summary>
    protected static T? Deserialize<T>(string json)
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(json, SaveJson.Indented);
        }
        catch (JsonException e)
        {
            ProjectDebug.SendCrashlytics($"The settings of an event can't be read: {e.Message}");
            return default;
        }
    }

    /// <summary>
    /// An entry without additional settings, or a null from GetFirstStreamSettings, leads to the
    /// defaults.
    /// </summary>
    TData? GetCurrentSettings(string eventId) =>
        (FirstStream.GetFirstStreamScheduleData(eventId) is { AdditionalSettings.Length: > 0 } first ? GetFirstStreamSettings(eventId, first.AdditionalSettings) : null)
        ?? GetDefaultSettings(eventId);
}

/// <summary>Such events have a version, and no settings beyond their schedule.</summary>
public sealed class RegularEventSettingsFixationController()
    : BaseEventSettingsFixationController<BaseEventSettingsFixationStorageData>(EEventCategory.Regular)
{
    /// <summary>
    /// With null from both sources, TryRecordEventSettings writes no record for this category.
    /// </summary>
    protected override BaseEventSettingsFixationStorageData? GetDefaultSettings(string eventId) => null;
    protected override BaseEventSettingsFixationStorageData? GetFirstStreamSettings(string eventId, string additionalSettings) => null;
}
