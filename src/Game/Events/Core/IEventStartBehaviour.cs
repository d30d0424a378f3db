namespace Zarnock.Game.Events;

public interface IEventStartBehaviour
{
    void TryStartEvent(EventScheduleData entry);

    /// <summary>The event begins within a day, and the menu may stand open until then.</summary>
    void Prepare(EventScheduleData entry);

    void TryStartForceEvent(EventScheduleData entry, bool isDebug);

    /// <summary>For an event that was prepared earlier, and whose panel has not had its turn.</summary>
    void TryStartCachedEvent(EventStorageData data);

    /// <summary>For a player who begins a level before such an event's turn has come.</summary>
    void StartUnannounced(EventStorageData data);

    /// <summary>For a player who asks about such an event before its turn has come.</summary>
    void AnnounceNow(EventStorageData data);
}
