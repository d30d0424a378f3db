using MemoryPack;
using Newtonsoft.Json;

namespace Zarnock.Game.Events;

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
