using System.Globalization;

namespace Zarnock.Game.Services;

/// <summary>Something that happened, and how much of it.</summary>
/// <param name="Time">Seconds since 1970.</param>
public readonly record struct TimedValue(long Time, decimal Value)
{
    const int SecondsADay = 24 * 60 * 60;

    /// <summary>The days of UTC, counted from 1970.</summary>
    public long Day => Time / SecondsADay;
}

/// <summary>Picks stretches of time from a history, and sums them up. Where there is nothing, every figure is 0.</summary>
public static class AttributesProviderUtils
{
    public static readonly int[] DaysList = [3, 7, 14, 30, 60], DaysListSmaller = [3, 7, 14, 30];

    /// <summary>One attribute for each number of days, which takes the place of {0} in the name.</summary>
    public static void AddWindows(this Dictionary<string, object?> attributes, string keyFormat, int[] daysList, Func<int, object> value)
    {
        foreach (var days in daysList) attributes.Add(string.Format(CultureInfo.InvariantCulture, keyFormat, days), value(days));
    }

    /// <summary>All but what a wrong clock has put on a day that is yet to come.</summary>
    public static TimedValue[] Lifetime(this TimedValue[] history, long now) => Array.FindAll(history, entry => entry.Day <= DayOf(now));

    /// <summary>The last so many times 24 hours.</summary>
    public static TimedValue[] LastDays(this TimedValue[] history, long now, int daysCount) =>
        Array.FindAll(history, entry => IsEnoughDeltaDays(now, daysCount, entry.Time));

    public static TimedValue[] OnDays(this TimedValue[] history, params long[] days) => Array.FindAll(history, entry => days.Contains(entry.Day));

    public static bool IsEnoughDeltaDays(long now, int daysCount, long timestamp) => now - timestamp < daysCount * TimeSpan.SecondsPerDay;

    /// <summary>The newest first. Today isn't over, and doesn't count.</summary>
    public static long[] GetLastNActiveDays(IEnumerable<long> activeDays, long now, int daysCount) =>
        [.. activeDays.Select(DayOf).Where(day => day != DayOf(now)).OrderDescending().Take(daysCount)];

    public static decimal Sum(this TimedValue[] entries) => entries.Sum(entry => entry.Value);
    public static decimal Average(this TimedValue[] entries) => entries.Length == 0 ? 0 : entries.Sum() / entries.Length;
    public static decimal Largest(this TimedValue[] entries) => entries.Length == 0 ? 0 : entries.Max(entry => entry.Value);
    public static decimal Median(this TimedValue[] entries) => GetMedian(entries.Select(entry => entry.Value));

    public static decimal GetMedian(IEnumerable<decimal> values)
    {
        decimal[] sorted = [.. values.Order()];
        return sorted.Length == 0 ? 0 : (sorted[(sorted.Length - 1) / 2] + sorted[sorted.Length / 2]) / 2;
    }

    /// <summary>How many days lie, on average, between those on which something happened.</summary>
    public static decimal AverageInterval(this TimedValue[] entries) =>
        entries.Select(entry => entry.Day).Distinct().ToArray() is { Length: > 1 } days ? (decimal)(days.Max() - days.Min()) / (days.Length - 1) : 0;

    /// <summary>Amounts travel as texts, so that they stay exact. They have a point everywhere: the same rules must fit every player.</summary>
    public static string DecimalToString(decimal value, int? decimals = null) =>
        (decimals is { } places ? Math.Round(value, places) : value).ToString(CultureInfo.InvariantCulture);

    static long DayOf(long time) => new TimedValue(time, 0).Day;
}
