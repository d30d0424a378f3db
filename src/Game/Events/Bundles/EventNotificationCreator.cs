using Zarnock.Engine;

namespace Zarnock.Game.Events;

/// <summary>Has the player reminded when an event begins whose bundle is on the device.</summary>
[Unfinished("reminders can't be scheduled yet")]
sealed class EventNotificationCreator
{
    public void CreateEventNotificationConfig(string eventName, string path) { }
    public void ResetNotificationConfig() { }
}
