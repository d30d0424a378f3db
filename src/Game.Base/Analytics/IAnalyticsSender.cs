using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Hands events to one service. It decides alone which of them concern it.</summary>
public interface IAnalyticsSender
{
    AnalyticsStatus SendStatus { get; }

    void Initialize();
    void CustomEvent(AnalyticsEvent analyticsEvent, AnalyticsType analyticsType);
    void OnShareAnalyticsDataValueSet(AnalyticsStatus status);
}
