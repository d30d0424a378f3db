/*
 * Decides whether events are open to the player, by the schedule's switch and the number of
 * completed levels. The first time both allow it, the moment is saved as the start of events.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public interface IEventModuleAvailableProvider
{
    /// <summary>Events are switched on, and the player has come far enough for them.</summary>
    bool IsEventsAvailable();
}

public sealed class EventModuleAvailableProvider(
    EventScheduleRemoteConfig schedule, ICompletedLevelsCountProvider completedLevels, EventsStorageModel storage, GameTime time)
    : IEventModuleAvailableProvider
{
    public bool IsEventsAvailable()
    {
        if (!schedule.IsEventAvailable || completedLevels.GetCompletedLevelsCount() < schedule.LevelToAvailable) return false;
        // The minimum date means that no start is stored yet; later calls only read it.
        if (storage.Data.DateStartEvents > DateTime.MinValue) return true;
        storage.Data.DateStartEvents = time.UtcNow;
        storage.Save();
        return true;
    }
}
