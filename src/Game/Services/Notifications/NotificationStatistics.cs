/*
 * Counts the player's sessions in the preferences, in total and for the current day, and keeps the
 * start of the latest one in memory. Each call to BeginSession counts one more.
 * PriorityNotificationData stores its own dates through the two date helpers, so they share one
 * format.
 */
using System.Globalization;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.Services;

/// <summary>How often the player comes, for the conditions of reminders.</summary>
public static class NotificationStatistics
{
    const string DateFormat = "yyyy.M.d.H.m.s", LastPlayedKey = "NS_last_played_date";
    const string SessionsKey = "NS_sessions_count", DailySessionsKey = "NS_daily_sessions_count";

    public static int SessionsCount => Preferences.GetInt(SessionsKey);
    public static int DailySessionsCount => Preferences.GetInt(DailySessionsKey);
    public static DateTime EnterSessionDateTime { get; private set; }

    internal static void BeginSession(DateTime now)
    {
        EnterSessionDateTime = now;
        // A missing or unreadable date gives null, which equals no day, so it counts as a new day.
        // Three sessions in one day count 1, 2, 3, and the next day starts at 1.
        var isSameDay = GetDateTime(LastPlayedKey)?.Date == now.Date;
        if (!isSameDay) SetDateTime(LastPlayedKey, now);
        Preferences.SetInt(DailySessionsKey, isSameDay ? DailySessionsCount + 1 : 1);
        Preferences.SetInt(SessionsKey, SessionsCount + 1);
    }

    internal static void SetDateTime(string key, DateTime value) => Preferences.SetString(key, value.ToString(DateFormat, CultureInfo.InvariantCulture));

    internal static DateTime? GetDateTime(string key) =>
        DateTime.TryParseExact(Preferences.GetString(key), DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var value) ? value : null;
}
