using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.App;

/// <summary>
/// Dates and timestamps. A timestamp counts whole seconds since 1970; every date is read as UTC; "now" is the device's clock. For a clock that
/// the player can't move, see <see cref="TimeController"/>.
/// </summary>
public static class TimeExtensions
{
    const string DefaultFormat = "dd/MM/yyyy HH:mm:ss", DayFormat = "dd/MM/yyyy";

    static DateTime UtcNow => GameHost.Current.Time.UtcNow;

    public static long GetTimestampFromDate(DateTime date) => GetTimestampFromDateWithOffset(date, TimeSpan.Zero);
    public static long GetTimestampFromDateWithOffset(DateTime date, TimeSpan offset) => (long)(GetTimeSpanFromTimestampDate(date) + offset).TotalSeconds;
    public static TimeSpan GetTimeSpanFromTimestampDate(DateTime date) => date - DateTime.UnixEpoch;
    public static DateTime GetDateTimeFromTimestamp(long timestamp) => DateTime.UnixEpoch.AddSeconds(timestamp);
    public static long GetNowTimestamp() => GetTimestampFromDate(UtcNow);

    public static long AddDays(long timestamp, int days) => timestamp + days * TimeSpan.SecondsPerDay;

    /// <summary>From one calendar day to another, whatever the time of day.</summary>
    public static int GetDifferenceInDays(DateTime start, DateTime end) => (end.Date - start.Date).Days;
    public static int GetDifferenceInDays(long start, long end) => GetDifferenceInDays(GetDateTimeFromTimestamp(start), GetDateTimeFromTimestamp(end));

    public static long GetDifferenceInSecondFromNow(long timestamp) => timestamp - GetNowTimestamp();
    public static long GetDifferenceInMinutesFromNow(long timestamp) => GetDifferenceInSecondFromNow(timestamp) / 60;

    /// <summary>From the first to the second. Mind the sign: the forms that take a date count the other way.</summary>
    public static long GetDifferenceInSecondFromTime(long startTimestamp, long endTimestamp) => endTimestamp - startTimestamp;
    public static long GetDifferenceInSecondFromTime(DateTime startDateTime, DateTime endDateTime) =>
        GetTimestampFromDate(startDateTime) - GetTimestampFromDate(endDateTime);
    public static long GetDifferenceInSecondFromTime(DateTime startDateTime, long endTimestamp) => GetTimestampFromDate(startDateTime) - endTimestamp;
    public static long GetDifferenceInSecondFromTime(long startTimestamp, DateTime endDateTime) => startTimestamp - GetTimestampFromDate(endDateTime);

    public static bool IsExpired(long timestamp) => timestamp < GetNowTimestamp();

    public static DateTime GetStartDay(DateTime date) => date.Date;

    /// <summary>The last whole second of the day.</summary>
    public static DateTime GetEndDay(DateTime date) => date.Date.AddDays(1).AddSeconds(-1);

    public static bool IsSameDays(DateTime first, DateTime second) => first.Date == second.Date;

    /// <summary>The date itself when it lies between the others, else the first day of the nearer one's month.</summary>
    public static DateTime GetClampedDate(DateTime start, DateTime end, DateTime current)
    {
        if (current >= start && current <= end) return current;
        var nearest = current < start ? start : end;
        return nearest.Date.AddDays(1 - nearest.Day);
    }

    public static IEnumerable<DateTime> EachHour(DateTime start, DateTime end)
    {
        for (var hour = start; hour <= end; hour = hour.AddHours(1)) yield return hour;
    }

    public static IEnumerable<DateTime> EachDay(DateTime start, DateTime end)
    {
        for (var day = start.Date; day <= end.Date; day = day.AddDays(1)) yield return day;
    }

    /// <summary>The start's day in each month. A short month shortens it for all that follow.</summary>
    public static IEnumerable<DateTime> EachMonth(DateTime start, DateTime end)
    {
        for (var day = start.Date; day <= end.Date; day = day.AddMonths(1)) yield return day;
    }

    /// <summary>Also takes a day without time. Logs an error and gives the earliest date for anything else.</summary>
    public static DateTime ParseDateTime(string text, string format = DefaultFormat)
    {
        const DateTimeStyles styles = DateTimeStyles.AdjustToUniversal;
        if (DateTime.TryParseExact(text, format, CultureInfo.InvariantCulture, styles, out var date)
            || DateTime.TryParseExact(text, DayFormat, CultureInfo.InvariantCulture, styles, out date)) return date;
        Log.Error("Указанный формат DateTime не удалось спарсить");
        return DateTime.MinValue;
    }

    public static string GetDateTimeString(DateTime date, string format = DefaultFormat) => date.ToString(format, CultureInfo.InvariantCulture);
}
