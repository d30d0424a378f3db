namespace Zarnock.Game.Events;

/// <summary>
/// The schedule of new players. While it lasts the calendar waits. Each of its events is first a locked button, then ready to be unlocked,
/// then due, and makes way for the next of its chain when it is completed.
/// </summary>
public interface IEventFirstStreamModule
{
    bool IsEnabled { get; }
    bool WasEnabled { get; }

    /// <summary>Asking ends a stream that is over.</summary>
    bool IsActiveAndEnabled();

    /// <summary>Those that have a button in the menu, in its order.</summary>
    List<EventFirstStreamScheduleData> GetFirstStreamScheduleDataToDisplayList();

    List<EventFirstStreamScheduleData> GetFirstStreamScheduleDataToDisplayList(EEventCategory category);
    EventFirstStreamScheduleData? GetFirstStreamScheduleData(string eventId);
    bool NeedShowUnlockWidget(string eventId);
    bool TryGetActiveEventScheduleDataList(out List<EventScheduleData> entries);

    /// <summary>The event as if it began now.</summary>
    EventScheduleData? GetScheduledEventData(string eventId);

    void UnlockEvent(string eventId);
    bool IsReadyToUnlock(string eventId);
    bool IsEventUnlocked(string eventId);
    bool IsEventInFirstStream(string eventName);

    /// <summary>True once: at the level at which its button appears.</summary>
    bool IsFirstTimeFocused(string eventId);
}
