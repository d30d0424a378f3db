using Zarnock.Engine;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

/// <summary>Has the player reminded when an event begins whose bundle is on the device, and when it is about to end.</summary>
sealed class EventNotificationCreator(CustomNotificationManager manager)
{
    /// <summary>They stay for all runs: each looks for itself whether there is one. A file that can't be read costs the reminders, not the event.</summary>
    public void CreateEventNotificationConfig(string eventName, string path) => Log.Try(() =>
    {
        if (EventStartNotification.ReadTexts(path) is not { } texts) return;
        manager.AddNotificationConfig(EventStartNotification.Create(texts, $"notification_theme_event_start_{eventName}", eventName));
        manager.AddNotificationConfig(EventEndNotification.Create(texts.Title, $"notification_theme_event_end_{eventName}", eventName));
    });
}

static class EventEndNotification
{
    const int DaysToEnd = 1, HoursToEnd = 24 * DaysToEnd;

    /// <summary>A reminder that a run ends, for those who have not finished it.</summary>
    public static PriorityNotificationData Create(string title, string id, string eventName) =>
        new(id, title, "event.ends_soon", new SpecialEventEndedFireTime(eventName, HoursToEnd),
            new EventUnfinishedCondition(eventName), new SpecialEventEndedTimeCondition(eventName, DaysToEnd), new FireTimeAvailableCondition()) { Priority = 60 };
}

public sealed class EventUnfinishedCondition(string eventName) : BaseEventNotificationCondition(eventName)
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => Running is { IsAllCurrencyCollected: false };
}
