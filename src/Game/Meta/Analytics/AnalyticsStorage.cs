namespace Zarnock.Game.Meta;

/// <summary>Events that wait to be sent, at the next start if not before.</summary>
public sealed class AnalyticsStorage
{
    public Dictionary<string, List<AnalyticsCachedEventsData>> AnalyticsCachedEventsDataList { get; set; } = [];
    public AnalyticsAdValueActualData AdValueActualData { get; set; } = new();
}

public sealed class AnalyticsCachedEventsData
{
    public string EventName { get; set; } = "";
    public Dictionary<string, object?> Parameters { get; set; } = [];
}

public sealed class AnalyticsAdValueActualData
{
    public int RewardRequestSendCount { get; set; }
    public int StepCount { get; set; }

    /// <summary>−1 until something was sent.</summary>
    public decimal LastRevenueValue { get; set; } = -1;
}
