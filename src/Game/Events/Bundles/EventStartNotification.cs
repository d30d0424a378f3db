using Newtonsoft.Json;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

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
