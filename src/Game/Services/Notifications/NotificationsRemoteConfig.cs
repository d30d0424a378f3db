using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>When the player may be reminded, and how often.</summary>
public sealed class NotificationsRemoteConfig : RemoteConfig
{
    /// <summary>Nothing comes sooner after the player has left.</summary>
    public int MinDelayHours = 1, MinDelayMinutes;

    /// <summary>The night, in which nothing comes.</summary>
    public int NotSendingFromHour = 21, NotSendingFromMinute, NotSendingToHour = 12, NotSendingToMinute;

    /// <summary>The least between two.</summary>
    public int DailyDeltaHours = 2;

    /// <summary>Minutes away after which a new session begins.</summary>
    public int EndSessionTimer = 5;

    /// <summary>For each, a reminder so many hours after the player has left.</summary>
    public int[] FireNotificationHours = [];
    public int CycledPriority = 50;

    /// <summary>Each of those says one of these.</summary>
    public List<RegularEventNotificationJsonData> CycledTexts = [];

    public TimeSpan NightEnd => new(NotSendingToHour, NotSendingToMinute, 0);

    public bool IsNight(DateTime time) => IsWithin(time, new(NotSendingFromHour, NotSendingFromMinute, 0), NightEnd);

    /// <summary>The window may reach over midnight; its ends are outside.</summary>
    internal static bool IsWithin(DateTime time, TimeSpan from, TimeSpan to) =>
        from > to ? time.TimeOfDay > from || time.TimeOfDay < to : time.TimeOfDay > from && time.TimeOfDay < to;
}

/// <summary>What a reminder says, as terms.</summary>
public sealed class RegularEventNotificationJsonData
{
    public string Title = "", SubTitle = "";
    public int Priority;
}
