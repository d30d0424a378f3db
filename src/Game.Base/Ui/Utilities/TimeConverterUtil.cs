using System.Globalization;
using Halvane;
using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Utilities;

/// <summary>How much time is left, as texts.</summary>
public static class TimeConverterUtil
{
    /// <summary>As a clock shows it: "05:07", from an hour on "1:05:07". Whole days are left out.</summary>
    public static string ConvertToTimer(TimeSpan span, string secondsFormat = "ss", string minutesFormat = "mm", string hoursFormat = "h")
    {
        var format = $@"{minutesFormat}\:{secondsFormat}";
        return span.ToString(span.TotalMinutes < 60 ? format : $@"{hoursFormat}\:{format}", CultureInfo.InvariantCulture);
    }

    /// <summary>The two largest units: "2d 3h", "0m 45s". <paramref name="cutZeros"/> leaves out the second when there is none of it.</summary>
    public static string ConvertToString(TimeSpan span, bool cutZeros = false)
    {
        if (span.TotalSeconds <= 0) return Minutes(0) + " " + Seconds(0);
        if (span.TotalDays >= 1) return Join(Days(span.Days), span.Hours, Hours, cutZeros);
        if (span.TotalHours >= 1) return Join(Hours(span.Hours), span.Minutes, Minutes, cutZeros);
        return Join(Minutes(span.Minutes), span.Seconds, Seconds, cutZeros);
    }

    /// <summary>The same without anything that there is none of: "45s".</summary>
    public static string ConvertToStringWithoutZeros(TimeSpan span) =>
        span.TotalMinutes < 1 ? Seconds(span.Seconds) : ConvertToString(span, cutZeros: true);

    /// <summary>One unit of the span alone: the hours of a day and two hours are "2h".</summary>
    public static string ConvertToHoursString(TimeSpan span) => Hours(span.Hours);
    public static string ConvertToMinutesString(TimeSpan span) => Minutes(span.Minutes);
    public static string ConvertToSecondsString(TimeSpan span) => Seconds(span.Seconds);

    /// <summary>Writes the time into a label, unless it stands there. True when it did not.</summary>
    public static bool SetTimerText(this Glyphora label, TimeSpan span, bool cutZeros = false) =>
        label.SetTimerText(cutZeros ? ConvertToStringWithoutZeros(span) : ConvertToString(span));

    public static bool SetTimerText(this Glyphora label, string text)
    {
        if (text.AsSpan().SequenceEqual(label.RawText.Span)) return false;
        label.SetText(text);
        return true;
    }

    static string Join(string first, int second, Func<int, string> unit, bool cutZeros) => second == 0 && cutZeros ? first : $"{first} {unit(second)}";

    static string Days(int count) => Terms.WithUnit(count, "days");
    static string Hours(int count) => Terms.WithUnit(count, "hours");
    static string Minutes(int count) => Terms.WithUnit(count, "minutes");
    static string Seconds(int count) => Terms.WithUnit(count, "seconds");
}
