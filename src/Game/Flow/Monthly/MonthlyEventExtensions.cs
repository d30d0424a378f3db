using Zarnock.Engine.Platform;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Flow;

/// <summary>A day of the calendar, without a time.</summary>
public readonly record struct MonthlyDateTimeData(int Day, int Month, int Year);

public static class MonthlyEventExtensions
{
    /// <summary>"2026_5": what the file of a month is called.</summary>
    public static string ToFileKey(this DateTime date) => $"{date.Year}_{date.Month}";

    /// <summary>"2026_05": the id of a month, with which those of its levels begin.</summary>
    public static string ToLevelPrefix(this DateTime date) => $"{date.Year}_{date.Month:d2}";

    public static DateTime StartOfMonth(this DateTime date) => new(date.Year, date.Month, 1);

    /// <summary>How many days can be played: those that have a level.</summary>
    public static int GetDaysOfMonth(this MonthlyEventBundle? bundle) => bundle is null ? 0 : ClampDayOfMonth(bundle.Year, (int)bundle.Month, bundle.Levels.Count);

    public static int ClampDayOfMonth(int year, int month, int day) => Math.Min(day, DateTime.DaysInMonth(year, month));

    public static DateTime ToDateTime(this MonthlyDateTimeData date) => new(date.Year, date.Month, ClampDayOfMonth(date.Year, date.Month, date.Day));

    /// <summary>In the player's language; empty when the month came without one.</summary>
    public static string ToCurrentText(this List<TranslateVariant> variants) =>
        variants.Exists(variant => variant.Language == SystemLanguage.English) ? LanguageUtils.GetCurrentTranslateText(variants) : "";
}
