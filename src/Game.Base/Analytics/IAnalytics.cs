using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Where features report what happens.</summary>
public interface IAnalytics
{
    /// <param name="analyticsType">The services that get the event.</param>
    /// <param name="trackDefaultParams">Adds what every event tells.</param>
    void CustomEvent(string eventName, Dictionary<string, object?>? parameters = null, AnalyticsType analyticsType = AnalyticsType.Default,
        bool trackDefaultParams = true);

    void CustomEvent(AnalyticsEvent analyticsEvent, AnalyticsType analyticsType = AnalyticsType.Default, bool trackDefaultParams = true);

    /// <summary>The player has decided about sharing data.</summary>
    void OnShareAnalyticsDataValueSet(AnalyticsStatus status);
}
