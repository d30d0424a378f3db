using MemoryPack;
using Newtonsoft.Json;

namespace Zarnock.Game.Events;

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
