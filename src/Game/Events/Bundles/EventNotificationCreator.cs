using Zarnock.Engine;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

/// <summary>Has the player reminded when an event begins whose bundle is on the device.</summary>
sealed class EventNotificationCreator(CustomNotificationManager manager, IEventFirstStreamModule firstStream)
{
    readonly List<PriorityNotificationData> m_notifications = [];

    /// <summary>A file that can't be read costs the reminder, not the event.</summary>
    public void CreateEventNotificationConfig(string eventName, string path) => Log.Try(() =>
    {
        if (m_notifications.Count > 0 || firstStream.IsActiveAndEnabled() || EventStartNotification.ReadTexts(path) is not { } texts) return;
        m_notifications.Add(EventStartNotification.Create(texts, $"notification_theme_event_start_{eventName}", eventName));
        m_notifications.Add(EventEndNotification.Create(texts.Title, $"notification_theme_event_end_{eventName}", eventName));
        m_notifications.ForEach(manager.AddNotificationConfig);
    });

    public void ResetNotificationConfig()
    {
        m_notifications.ForEach(manager.RemoveNotificationConfig);
        m_notifications.Clear();
    }
}

static class EventEndNotification
{
    const int DaysToEnd = 1, HoursToEnd = 24 * DaysToEnd;

    /// <summary>A reminder that a run ends, for those who have not finished it.</summary>
    public static PriorityNotificationData Create(string title, string id, string eventName) =>
        new(id, title, "event.ends_tomorrow", new SpecialEventEndedFireTime(eventName, HoursToEnd),
            new EventUnfinishedCondition(eventName), new SpecialEventEndedTimeCondition(eventName, DaysToEnd), new FireTimeAvailableCondition()) { Priority = 60 };
}

public sealed class EventUnfinishedCondition(string eventName) : BaseEventNotificationCondition(eventName)
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => Running is { IsAllCurrencyCollected: false };
}
