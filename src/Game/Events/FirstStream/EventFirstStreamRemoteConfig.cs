using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public sealed class EventFirstStreamRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("first_stream_remote_data", typeof(EventFirstStreamRemoteData))]
    internal EventFirstStreamRemoteData? m_eventFirstStreamRemoteData;

    public EventFirstStreamRemoteData RemoteData => m_eventFirstStreamRemoteData ??= new();
}

/// <summary>The events of a player's first days, which come with the campaign's levels instead of the calendar.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventFirstStreamRemoteData
{
    [MemoryPackOrder(0), JsonProperty("is_enabled")] public bool IsEnabled { get; set; }
    [MemoryPackOrder(1), JsonProperty("days_duration")] public int Duration { get; set; }

    /// <summary>The order of their buttons.</summary>
    [MemoryPackOrder(2), JsonProperty("priority_show")] public List<EEventCategory> PriorityShow { get; set; } = [];

    [MemoryPackOrder(3), JsonProperty("event_schedule_data_list_new_users")]
    public List<EventFirstStreamData> EventScheduleDataList { get; set; } = [];

    public IEnumerable<EventFirstStreamScheduleData> GetAllEntries() => EventScheduleDataList.SelectMany(chain => chain.EventScheduleDataList);
}

/// <summary>A chain of events: each comes when the one before is completed.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventFirstStreamData
{
    [MemoryPackOrder(0), JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<EventFirstStreamScheduleData> EventScheduleDataList { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventFirstStreamScheduleData
{
    [MemoryPackOrder(0), JsonProperty("events_type")] public string EventName { get; set; } = "";
    [MemoryPackOrder(1), JsonProperty("event_id")] public string EventId { get; set; } = "";

    /// <summary>It is announced by a locked button, which opens before the player's eyes.</summary>
    [MemoryPackOrder(2), JsonProperty("can_show_menu_widget")] public bool CanShowMenuWidget { get; set; } = true;

    /// <summary>From this level on the button is seen; never, when it is negative.</summary>
    [MemoryPackOrder(3), JsonProperty("level_to_unlock_widget")] public int LevelToUnlockWidget { get; set; }

    [MemoryPackOrder(4), JsonProperty("level_to_unlock")] public int LevelToUnlock { get; set; }
    [MemoryPackOrder(5), JsonProperty("duration_hours")] public int DurationHours { get; set; }
    [MemoryPackOrder(6), JsonProperty("currency")] public string Currency { get; set; } = "55";
    [MemoryPackOrder(7), JsonProperty("priority_award")] public string PriorityAward { get; set; } = "";
    [MemoryPackOrder(8), JsonProperty("version")] public string EventVersion { get; set; } = "0";

    /// <summary>JSON in the place of the remote settings of its category.</summary>
    [MemoryPackOrder(9), JsonProperty("additional_settings")] public string AdditionalSettings { get; set; } = "";
}
