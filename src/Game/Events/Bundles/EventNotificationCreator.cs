using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;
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

/// <summary>Announces the next run of an event that wears no style, and tells once that a run ends tomorrow.</summary>
/// <param name="terms">What the names of its texts begin with.</param>
class CurrencyEventNotifications(CustomNotificationManager manager, string eventName, string terms) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit()
    {
        var texts = new RegularEventNotificationJsonData { Title = $"{terms}.title", SubTitle = $"{terms}.description", Priority = 30 };
        manager.AddNotificationConfig(EventStartNotification.Create(texts, $"notification_{terms}_start_plain", eventName, new EventWithoutSkinCondition(eventName)));
        manager.AddNotificationConfig(EventEndNotification.Create(texts.Title, $"notification_{terms}_end", eventName));
    }
}

static class EventStartNotification
{
    /// <summary>Null for a file that says nothing.</summary>
    public static RegularEventNotificationJsonData? ReadTexts(string path) => JsonConvert.DeserializeObject<RegularEventNotificationJsonData>(File.ReadAllText(path));

    /// <summary>A reminder of the next run of an event.</summary>
    public static PriorityNotificationData Create(RegularEventNotificationJsonData texts, string id, string eventName, params NotificationCondition[] conditions) =>
        new(id, texts.Title, texts.SubTitle, new EventStartedFireTime(eventName), [new EventNotStartedCondition(eventName), new HasEventToStart(eventName), .. conditions])
        {
            Priority = texts.Priority,
        };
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
