/*
 * Records custom analytics events in memory so that a test can read back what was reported. The
 * constructor binds the recorder as the container's analytics, so create it before opening the
 * panel whose events are wanted; Get then returns the values of one parameter in order of arrival.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Tests.Screens;

/// <summary>What screens that open from now on report.</summary>
sealed class SentEvents : IAnalytics
{
    readonly List<(string Name, Dictionary<string, object?> Parameters)> m_events = [];

    public SentEvents(Container container)
    {
        container.Rebind<IAnalytics, SentEvents>().From(this);
        container.Rebind<AnalyticsProvider, AnalyticsProvider>();
        container.Rebind<GetItemAnalyticsService, GetItemAnalyticsService>();
    }

    /// <summary>What each event of a name told under one parameter.</summary>
    public List<object?> Get(string name, string parameter) =>
        [.. m_events.Where(e => e.Name == name).Select(e => e.Parameters.GetValueOrDefault(parameter))];

    /// <summary>
    /// Missing parameters become an empty dictionary, so Get yields null for such an event instead
    /// of failing.
    /// </summary>
    public void CustomEvent(string eventName, Dictionary<string, object?>? parameters = null, AnalyticsType analyticsType = AnalyticsType.Default,
        bool trackDefaultParams = true) => m_events.Add((eventName, parameters ?? []));

    public void CustomEvent(AnalyticsEvent analyticsEvent, AnalyticsType analyticsType = AnalyticsType.Default, bool trackDefaultParams = true) =>
        throw new NotSupportedException();

    public void OnShareAnalyticsDataValueSet(AnalyticsStatus status) { }
}
