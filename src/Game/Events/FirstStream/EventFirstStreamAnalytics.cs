/*
 * Reports a started event to analytics when the first stream's schedule holds its id; other events
 * send nothing. Initialize has to run first, since it makes the subscription.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events;

public sealed class EventFirstStreamAnalytics(SignalBus signals, AnalyticsProvider analytics, IEventFirstStreamModule firstStream)
    : IInitializable
{
    public void Initialize() => signals.Subscribe<EventStartedSignal>(OnEventStarted);

    void OnEventStarted(EventStartedSignal signal)
    {
        if (firstStream.GetFirstStreamScheduleData(signal.EventId) is { } entry)
            analytics.CustomEvent("game_event_available", new() { ["event_id"] = signal.EventId, ["events_type"] = entry.EventName }, true);
    }
}
