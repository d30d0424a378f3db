/*
 * Sends a named analytics event at each call of SendEvent, for which m_analytics must have been
 * injected first.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Reported when a lesson was finished.</summary>
public sealed class TutorialEvent(string eventName, AnalyticsType analyticsType = AnalyticsType.Default)
{
    [Inject] readonly IAnalytics m_analytics = null!;

    public void SendEvent() => m_analytics.CustomEvent(eventName, analyticsType: analyticsType);
}
