using Zarnock.Game.Analytics;

namespace Zarnock.Game.Meta;

/// <summary>Adds what a feature knows to the events of videos that the player chose to watch.</summary>
public interface ICustomAnalyticsEventParameters
{
    /// <summary>Null when it has nothing to say to this event.</summary>
    Dictionary<string, object>? GetParameters(string analyticsName);
}

public abstract class CustomAnalyticsEventDecorator(ICustomAnalyticsEventParameters[] analyticsEventParameters) : IAnalyticsEventDecorator
{
    public abstract string EventName { get; }

    public void FillParameters(IAnalyticsParamWriter writer)
    {
        foreach (var (key, value) in analyticsEventParameters.SelectMany(provider => provider.GetParameters(EventName) ?? [])) writer.Add(key, value);
    }
}

public sealed class RewardedFailAnalyticsDecorator(ICustomAnalyticsEventParameters[] parameters) : CustomAnalyticsEventDecorator(parameters)
{
    public override string EventName => "ad_rewarded_fail";
}

public sealed class RewardedShowAnalyticsDecorator(ICustomAnalyticsEventParameters[] parameters) : CustomAnalyticsEventDecorator(parameters)
{
    public override string EventName => "ad_rewarded_show";
}

public sealed class RewardedStartAnalyticsDecorator(ICustomAnalyticsEventParameters[] parameters) : CustomAnalyticsEventDecorator(parameters)
{
    public override string EventName => "ad_rewarded_start";
}
