/*
 * Compares dates by cutting both to the same calendar unit; time zones are not converted.
 */
namespace Zarnock.Game.Screens;

/// <summary>Weeks begin on Monday.</summary>
public static class DateTimeExtensions
{
    /// <summary>
    /// DayOfWeek counts Sunday as 0, so adding 6 modulo 7 gives the days since Monday: Wednesday,
    /// 3, gives 2, and Sunday gives 6.
    /// </summary>
    public static DateTime StartOfWeek(this DateTime date) => date.Date.AddDays(-(((int)date.DayOfWeek + 6) % 7));

    /// <summary>The midnight at which the next week begins.</summary>
    public static DateTime EndOfWeek(this DateTime date) => date.StartOfWeek().AddDays(7);

    public static bool IsSameWeek(this DateTime date, DateTime other) => date.StartOfWeek() == other.StartOfWeek();
    public static bool IsSameDay(this DateTime date, DateTime other) => date.Date == other.Date;
    public static bool IsSameMonth(this DateTime date, DateTime other) => (date.Year, date.Month) == (other.Year, other.Month);
    public static bool IsSameYear(this DateTime date, DateTime other) => date.Year == other.Year;
}
