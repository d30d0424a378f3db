using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>One run of an event, as the calendar announces it. Times are UTC, written "dd/MM/yyyy HH:mm:ss".</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventScheduleData
{
    public const int UsualCurrency = 200;
    const string Never = "01/01/0001 00:00:00";

    (DateTime Start, DateTime EndOfSet, DateTime End)? m_parsed;

    [MemoryPackOrder(0), JsonProperty("events_type")] public string EventName { get; set; } = "";

    /// <summary>Tells this run from others of the same event. An id that was finished never starts again.</summary>
    [MemoryPackOrder(1), JsonProperty("event_id")] public string EventId { get; set; } = "";

    /// <summary>A date, nothing for "now", or days since the player's events began.</summary>
    [MemoryPackOrder(2), JsonProperty("start_time")] public string? StartTime { get; set; }

    /// <summary>From then on nobody can join any more.</summary>
    [MemoryPackOrder(3), JsonProperty("end_of_set_time")] public string? EndOfSetTime { get; set; } = Never;

    [MemoryPackOrder(4), JsonProperty("end_time")] public string? EndTime { get; set; }

    /// <summary>How much is to be collected.</summary>
    [MemoryPackOrder(5), JsonProperty("currency")] public string Currency { get; set; } = $"{UsualCurrency}";

    /// <summary>The set of rewards that this run gives, out of turn.</summary>
    [MemoryPackOrder(6), JsonProperty("priority_award")] public string PriorityAward { get; set; } = "";

    /// <summary>A new one brings new settings even to those who have joined.</summary>
    [MemoryPackOrder(7), JsonProperty("version")] public string EventVersion { get; set; } = "0";

    [MemoryPackOrder(8), JsonProperty("style_id")] public string StyleId { get; set; } = "";
    [MemoryPackOrder(9), JsonProperty("custom_data")] public string? CustomData { get; set; }

    (DateTime Start, DateTime EndOfSet, DateTime End) Parsed => m_parsed ??= (Parse(StartTime), Parse(EndOfSetTime), Parse(EndTime));

    /// <summary>A run that begins at once.</summary>
    public static EventScheduleData Between(DateTime start, DateTime end, string eventName, string eventId) => new()
    {
        EventName = eventName,
        EventId = eventId,
        StartTime = TimeExtensions.GetDateTimeString(start),
        EndTime = TimeExtensions.GetDateTimeString(end),
    };

    public DateTime GetParsedStartTime() => Parsed.Start;
    public DateTime GetParsedEndOfSetTime() => Parsed.EndOfSet;
    public DateTime GetParsedEndTime() => Parsed.End;

    /// <summary>It is too late to join.</summary>
    public bool IsClosedAt(DateTime time) => time >= (Parsed.EndOfSet > DateTime.MinValue ? Parsed.EndOfSet : Parsed.End) || time > Parsed.End;

    /// <summary>It may be started.</summary>
    public bool IsOnScheduleAt(DateTime time) => Parsed.Start <= time && !IsClosedAt(time);

    /// <summary>It may be started, or will begin within so many days.</summary>
    public bool IsNearAt(DateTime time, int days) => IsOnScheduleAt(time) || Parsed.Start >= time && (Parsed.Start - time).TotalDays <= days;

    internal static DateTime Parse(string? text) => TimeExtensions.ParseDateTime(text ?? "");
}

public static class EventScheduleExtension
{
    public static bool IsScheduleOnDate(this EventScheduleData entry) => entry.IsOnScheduleAt(GameHost.Current.Time.UtcNow);
}
