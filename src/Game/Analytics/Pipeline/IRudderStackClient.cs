namespace Zarnock.Game.Analytics;

/// <summary>The service that gets nearly every event. What it has accepted it keeps and delivers by itself.</summary>
public interface IRudderStackClient
{
    /// <summary>An event has arrived at the server. Raised on any thread.</summary>
    event Action<UnsentAnalyticsEvent>? Succeeded;

    /// <summary>An event has not. Raised on any thread.</summary>
    event Action<UnsentAnalyticsEvent, Exception>? Failed;

    Task Initialize(AnalyticsRudderStackConfig config, bool isTrackingAllowed, CancellationToken token);

    /// <param name="context">What travels with every event.</param>
    void Track(UnsentAnalyticsEvent trackedEvent, IReadOnlyDictionary<string, object?> context);
}
