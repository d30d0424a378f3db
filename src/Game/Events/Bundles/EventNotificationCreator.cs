using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

/// <summary>Has the player reminded when an event begins whose bundle is on the device.</summary>
sealed class EventNotificationCreator(CustomNotificationManager manager, IEventFirstStreamModule firstStream)
{
    PriorityNotificationData? m_notification;

    /// <summary>A file that can't be read costs the reminder, not the event.</summary>
    public void CreateEventNotificationConfig(string eventName, string path) => Log.Try(() =>
    {
        if (m_notification is not null || firstStream.IsActiveAndEnabled()) return;
        m_notification = EventStartNotification.Read(path, $"notification_theme_event_start_{eventName}", eventName);
        if (m_notification is not null) manager.AddNotificationConfig(m_notification);
    });

    public void ResetNotificationConfig()
    {
        if (m_notification is not null) manager.RemoveNotificationConfig(m_notification);
        m_notification = null;
    }
}

/// <summary>Announces the next chest with the words of the style that it will wear.</summary>
sealed class ChestNotificationsCreator(CustomNotificationManager manager, EventsReskinFilesProvider files) : IEventReskinDataCreator
{
    public void CreateData(EventStyle style) => Log.Try(() =>
    {
        if (files.GetDataFile(style, names => names.NotificationFileName) is not { } path) return;
        var sameStyle = new EventWithSimilarSkinCondition(style.EventName, style.StyleId);
        if (EventStartNotification.Read(path, "notification_chest_start", style.EventName, sameStyle) is { } notification)
            manager.AddNotificationConfig(notification);
    });
}

static class EventStartNotification
{
    /// <summary>A reminder of the next run of an event. Null for a file that says nothing.</summary>
    public static PriorityNotificationData? Read(string path, string id, string eventName, params NotificationCondition[] conditions) =>
        JsonConvert.DeserializeObject<RegularEventNotificationJsonData>(File.ReadAllText(path)) is { } texts
            ? new(id, texts.Title, texts.SubTitle, new EventStartedFireTime(eventName),
                [new EventNotStartedCondition(eventName), new HasEventToStart(eventName), .. conditions]) { Priority = texts.Priority }
            : null;
}
