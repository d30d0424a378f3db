using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events;

/// <summary>Knows the events that can be dressed in a style.</summary>
public sealed class EventsReskinFactory(Container container)
{
    public DefaultEventStyleLoader? GetLoaderById(string eventName) =>
        eventName is EventsConstants.EventsNames.Chest or EventsConstants.EventsNames.AdaptiveChest or EventsConstants.EventsNames.StreakTournament
            ? container.Create<DefaultEventStyleLoader>()
            : null;

    /// <summary>An event whose styles bring reminders binds their creator under its name.</summary>
    public IEventReskinDataCreator? GetNotificationCreator(string eventName) => container.TryResolve<IEventReskinDataCreator>(eventName);
}
