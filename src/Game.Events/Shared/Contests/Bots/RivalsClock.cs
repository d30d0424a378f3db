using Zarnock.Engine.Loop;

namespace Zarnock.Game.Events.Shared;

/// <summary>Rivals live by the player's clock: they play from the morning to the evening, and sleep at night.</summary>
public static class RivalsClock
{
    /// <summary>The first and the last hour of their day; both count.</summary>
    public const int FirstHour = 8, LastHour = 21;

    static readonly TimeSpan s_morning = TimeSpan.FromHours(FirstHour), s_day = TimeSpan.FromHours(LastHour + 1 - FirstHour);

    /// <summary>What the player's clock shows at a moment.</summary>
    public static DateTime ToPlayersClock(this GameTime time, DateTime utc) =>
        TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(utc, DateTimeKind.Utc), time.Clock.LocalTimeZone);

    /// <summary>The time that rivals are awake between two moments of the player's clock.</summary>
    public static TimeSpan AwakeBetween(DateTime from, DateTime to) => AwakeUntil(to) - AwakeUntil(from);

    /// <summary>The moment at which they have been awake for so long.</summary>
    public static DateTime AfterAwake(DateTime from, TimeSpan awake)
    {
        var (days, rest) = Math.DivRem((AwakeUntil(from) + awake).Ticks, s_day.Ticks);
        return DateTime.MinValue.AddDays(days) + s_morning + new TimeSpan(rest);
    }

    static TimeSpan AwakeUntil(DateTime moment) =>
        (moment.Date - DateTime.MinValue).Days * s_day + TimeSpan.FromTicks(Math.Clamp((moment.TimeOfDay - s_morning).Ticks, 0, s_day.Ticks));
}
