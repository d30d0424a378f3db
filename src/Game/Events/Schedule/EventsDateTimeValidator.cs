using System.Globalization;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Events;

/// <summary>Tells when a run begins and ends for this player. Numbers of days count from the player's first event, and come round again.</summary>
public sealed class EventsDateTimeValidator(EventScheduleRemoteConfig schedule, EventsStorageModel storage, GameTime time)
{
    /// <summary>More are no day that anybody will see.</summary>
    const int MostDays = 10_000;

    public DateTime GetStartDateTime(EventScheduleData entry) => entry.StartTime == "" ? time.UtcNow : GetDate(entry, static e => e.StartTime);

    public DateTime GetEndDateTime(EventScheduleData entry) => GetDate(entry, static e => e.EndTime);

    DateTime GetDate(EventScheduleData entry, Func<EventScheduleData, string?> text)
    {
        if (Days(text(entry)) is not { } day) return EventScheduleData.Parse(text(entry));
        var first = storage.Data.DateStartEvents;
        var cycle = 1 + Math.Max(schedule.GetScheduleDataList().Max(other => Days(text(other))) ?? day, 0);
        return first.AddDays(day + cycle * Math.Floor(Math.Floor((time.UtcNow - first).TotalDays) / cycle));
    }

    internal static int? Days(string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var days) && days is >= -MostDays and <= MostDays ? days : null;
}
