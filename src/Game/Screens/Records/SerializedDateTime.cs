using Newtonsoft.Json;

namespace Zarnock.Game.Screens;

/// <summary>A date and time as settings write it, in no time zone.</summary>
public record struct SerializedDateTime(
    [property: JsonProperty("year")] int Year,
    [property: JsonProperty("month")] int Month,
    [property: JsonProperty("day")] int Day,
    [property: JsonProperty("hour")] int Hour,
    [property: JsonProperty("minute")] int Minute,
    [property: JsonProperty("second")] int Second)
{
    public readonly DateTime ToDateTime() => new(Year, Month, Day, Hour, Minute, Second);
}

public static class DateConstants
{
    /// <summary>Their English names, which are terms of the translations, by their numbers.</summary>
    public static IReadOnlyDictionary<int, string> Months { get; } =
        Enumerable.Range(1, 12).ToDictionary(month => month, System.Globalization.CultureInfo.InvariantCulture.DateTimeFormat.GetMonthName);
}
