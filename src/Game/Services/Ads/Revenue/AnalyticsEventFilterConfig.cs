/*
 * Decides by full event name whether an event is sent: an override wins, and names without one
 * follow the default, which is off unless the configuration turns it on.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Which of the many events about loading are wanted.</summary>
public sealed class AnalyticsEventFilterConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("toggleable_events_config", typeof(Filter))] internal Filter m_filter = new();

    public bool IsWanted(string eventName) => m_filter.EventOverrides.GetValueOrDefault(eventName, m_filter.DefaultEnabled);

    public sealed class Filter
    {
        public bool DefaultEnabled { get; set; }
        public Dictionary<string, bool> EventOverrides { get; set; } = [];
    }
}
