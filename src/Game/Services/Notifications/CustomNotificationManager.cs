/*
 * Keeps a list of possible reminders and hands them to the notification center only while the game
 * is in the background. PostLoadInit clears old ones, begins a session and subscribes to
 * PauseChanged, which drives the rest. A pause notes the time and runs SetupNotifications; a
 * return measures the absence against that time, may begin a new session, and cancels everything.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Services;

/// <summary>Gives reminders that come when they say, whatever else does.</summary>
public interface IIgnoreScheduleNotification
{
    IEnumerable<PriorityNotificationData> GetNotifications();
}

/// <summary>Sets the reminders when the game goes to the background, and takes them all back when the player returns.</summary>
public sealed class CustomNotificationManager(INotificationCenter center, NotificationsRemoteConfig config, NotificationsDataModel model, IAnalytics analytics,
    IReadOnlyList<IIgnoreScheduleNotification> unscheduled, Container container, GameHost host) : IPreLoadInit, ILateDisposable
{
    const string AskedKey = "NS_is_allow_status_checked", LastStatusKey = "is_notification_last_request_status";

    readonly List<PriorityNotificationData> m_notifications = [];
    DateTime m_leaveSessionDateTime;

    public event Action<Notification>? EventLocalNotificationOpened;

    public int Order => -100;

    /// <summary>This device can show reminders.</summary>
    public bool IsAvailable => center.IsAllowed;

    /// <summary>The player's switch.</summary>
    public bool IsActive
    {
        get => model.Data.IsLocalNotificationsEnabled;
        set
        {
            model.Data.IsLocalNotificationsEnabled = value;
            model.Save();
        }
    }

    DateTime Now => host.Time.LocalNow;

    public void PostLoadInit()
    {
        center.CancelAll();
        // The leave time starts as the present, so a resume that comes before any pause doesn't
        // look like a very long absence.
        NotificationStatistics.BeginSession(m_leaveSessionDateTime = Now);
        CheckNotificationAccess().Forget();
        host.PauseChanged.Add(OnPauseChanged);
    }

    public void LateDispose() => host.PauseChanged.Remove(OnPauseChanged);

    /// <summary>It counts from the next time that the player leaves.</summary>
    public void AddNotificationConfig(PriorityNotificationData notification)
    {
        if (!m_notifications.Contains(notification)) m_notifications.Add(notification);
    }

    public void SetupNotifications()
    {
        // Comes before the switch is read, so that a player who turned reminders off keeps none
        // from earlier, and a repeated call doesn't set them twice.
        center.CancelAll();
        if (!IsActive) return;
        // Injected must come first: conditions and fire times read services that are null until
        // then.
        var wishes = m_notifications.Concat(CreateCycledNotifications()).Select(Injected).Where(notification => notification.IsCanSendNotification())
            .Select(notification => (notification, notification.Priority, notification.FireTimeData.GetFireTime()));
        // Arrange may give another time than the one wished for, so the end is checked again here.
        // The negated form matters: with End null the comparison is false and the reminder is
        // sent, while "time < End" would drop it. With an end at 20:00, one at 20:00 is dropped.
        foreach (var (notification, time) in new NotificationSchedule(config, Now).Arrange(wishes))
            if (!(time >= notification.FireTimeData.End)) notification.Send(center, time);
        // These pass by the conditions, the arranging and the end check, but not the player's
        // switch.
        foreach (var notification in unscheduled.SelectMany(source => source.GetNotifications()).Select(Injected))
            notification.Send(center, notification.FireTimeData.GetFireTime());
    }

    /// <summary>Only now: most players never leave the game open, and its start need not pay for them.</summary>
    PriorityNotificationData Injected(PriorityNotificationData notification)
    {
        container.Inject(notification.FireTimeData);
        foreach (var condition in notification.Conditions) container.Inject(condition);
        return notification;
    }

    /// <summary>
    /// Made anew at each setup, with a text drawn for each hour: 24 gives "cycled_notification_24",
    /// a day from now or, if that is night, at the night's end. Without texts no hours are taken,
    /// so nothing is drawn from an empty list.
    /// </summary>
    IEnumerable<PriorityNotificationData> CreateCycledNotifications() =>
        from hours in config.CycledTexts.Count > 0 ? config.FireNotificationHours : []
        let texts = config.CycledTexts.Random()
        select new PriorityNotificationData($"cycled_notification_{hours}", texts.Title, texts.SubTitle, new ShiftFireTimeData { Time = TimeSpan.FromHours(hours) })
        {
            Priority = config.CycledPriority,
        };

    void OnPauseChanged(bool isPaused)
    {
        if (isPaused)
        {
            m_leaveSessionDateTime = Now;
            SetupNotifications();
            return;
        }
        // A shorter absence, in minutes, continues the same session, and no opened reminder is
        // reported.
        if ((Now - m_leaveSessionDateTime).TotalMinutes >= config.EndSessionTimer)
        {
            NotificationStatistics.BeginSession(Now);
            if (center.OpenedBy is { } opened)
            {
                analytics.CustomEvent("push_open", new() { ["notification_id"] = opened.IntentData, ["message_text"] = opened.Title }, trackDefaultParams: false);
                EventLocalNotificationOpened?.Invoke(opened);
            }
        }
        center.CancelAll();
    }

    /// <summary>The player is asked once. Later only a change is reported.</summary>
    async Task CheckNotificationAccess()
    {
        var wasAsked = Preferences.GetInt(AskedKey) != 0;
        var isAllowed = wasAsked ? center.IsAllowed : await center.RequestPermission();
        if (wasAsked && isAllowed == (Preferences.GetInt(LastStatusKey) != 0)) return;
        // Stored only after the answer, so a request that throws is made again at the next start.
        // Later, a stored 1 with permission now withdrawn becomes 0 and sends one event.
        Preferences.SetInt(AskedKey, 1);
        Preferences.SetInt(LastStatusKey, isAllowed ? 1 : 0);
        analytics.CustomEvent("push_status", new() { ["push_on"] = isAllowed });
    }
}
