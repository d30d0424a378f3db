/*
 * Keeps a table from event name to the service that gets the event in place of the one its sender
 * names; callers can probe for an entry or demand one.
 */
namespace Zarnock.Game.Analytics;

/// <summary>Events that go to other services than their senders say.</summary>
public sealed class AnalyticsTypeRemapper
{
    readonly Dictionary<string, AnalyticsType> m_events = [];

    public void RemapEvent(string eventName, AnalyticsType analyticsType) => m_events[eventName] = analyticsType;
    public bool HasEvent(string eventName) => m_events.ContainsKey(eventName);
    public bool TryGetRemappedEventType(string eventName, out AnalyticsType analyticsType) => m_events.TryGetValue(eventName, out analyticsType);

    /// <summary>
    /// An unknown name throws instead of falling back to some service, so ask HasEvent first or use
    /// TryGetRemappedEventType.
    /// </summary>
    public AnalyticsType GetEventType(string eventName) => TryGetRemappedEventType(eventName, out var type)
        ? type
        : throw new KeyNotFoundException($"Event remapping for event '{eventName}' not found");
}
