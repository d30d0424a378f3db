namespace Zarnock.Game.Events;

public interface IEventSettingsFixationController
{
    /// <summary>Those of the event's start while it runs, else those that hold now.</summary>
    T? GetRecordedSettings<T>(string eventId) where T : BaseEventSettingsFixationStorageData;

    /// <summary>What was recorded first stays.</summary>
    void TryRecordEventSettings(string eventId);

    void ClearRecordedEventSettings(string eventId);

    /// <summary>Empty for an event that no schedule knows.</summary>
    string GetEventVersion(string eventId);

    /// <summary>Records anew if the event has a new version.</summary>
    void LogRecordedSettings(string eventId);
}
