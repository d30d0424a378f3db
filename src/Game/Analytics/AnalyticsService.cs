using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Adds to each event what belongs to it, and gives it to the senders of all services.</summary>
[Unfinished("what advertisements brought in is always told as 0")]
public sealed class AnalyticsService : IAnalytics
{
    const string DeviceId = "appsflyer_device_id";

    /// <summary>Where the attribution leaves the id that it knows the device by.</summary>
    public const string UserId = "Analytics.UserId";

    readonly IAnalyticsSender[] m_senders;
    readonly ILookup<string, IAnalyticsEventDecorator> m_parametersDecorators;
    readonly AnalyticsTypeRemapper m_analyticsTypeRemapper;
    readonly DefaultParamsProviderRegistry m_providersRegistry;
    readonly RuntimeVars m_runtimeVars;
    readonly AnalyticsParamWriter m_paramWriter = new();
    AnalyticsStatus m_sendStatus;

    public AnalyticsService(IAnalyticsSender[] senders, IAnalyticsEventDecorator[] decorators, AnalyticsTypeRemapper analyticsTypeRemapper,
        DefaultParamsProviderRegistry providersRegistry, RuntimeVars runtimeVars, AnalyticsStatus sendStatus = AnalyticsStatus.Enabled)
    {
        (m_senders, m_analyticsTypeRemapper, m_providersRegistry, m_runtimeVars) = (senders, analyticsTypeRemapper, providersRegistry, runtimeVars);
        m_parametersDecorators = decorators.ToLookup(decorator => decorator.EventName);
        m_sendStatus = sendStatus;
    }

    public void Initialize()
    {
        foreach (var sender in m_senders)
        {
            if (sender.SendStatus != m_sendStatus) sender.OnShareAnalyticsDataValueSet(m_sendStatus);
            sender.Initialize();
        }
    }

    public void CustomEvent(string eventName, Dictionary<string, object?>? parameters = null, AnalyticsType analyticsType = AnalyticsType.Default,
        bool trackDefaultParams = true)
    {
        var analyticsEvent = new AnalyticsEvent(eventName);
        foreach (var (name, value) in parameters ?? []) analyticsEvent.AddParameter(name, value);
        CustomEvent(analyticsEvent, analyticsType, trackDefaultParams);
    }

    public void CustomEvent(AnalyticsEvent analyticsEvent, AnalyticsType analyticsType = AnalyticsType.Default, bool trackDefaultParams = true)
    {
        m_paramWriter.Reset();
        if (trackDefaultParams)
            foreach (var provider in m_providersRegistry.Providers) Fill(provider.FillParameters, "default param provider", provider);
        foreach (var decorator in m_parametersDecorators[analyticsEvent.Name]) Fill(decorator.FillParameters, "event decorator", decorator);

        if (m_runtimeVars.TryGet<string>(UserId, out var id)) analyticsEvent.Parameters.TryAdd(DeviceId, id);
        m_paramWriter.TryAdd("value", 0m);
        m_paramWriter.TryAdd("currency", "USD");
        // What the caller tells is meant, if others tell it too.
        foreach (var (name, value) in m_paramWriter.GetParameters()) analyticsEvent.Parameters.TryAdd(name, value);

        if (m_analyticsTypeRemapper.TryGetRemappedEventType(analyticsEvent.Name, out var remapped)) analyticsType = remapped;
        foreach (var sender in m_senders)
        {
            try
            {
                sender.CustomEvent(analyticsEvent, analyticsType);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }

    public void OnShareAnalyticsDataValueSet(AnalyticsStatus status)
    {
        m_sendStatus = status;
        foreach (var sender in m_senders) sender.OnShareAnalyticsDataValueSet(status);
    }

    void Fill(Action<IAnalyticsParamWriter> fill, string kind, object provider)
    {
        try
        {
            fill(m_paramWriter);
        }
        catch (Exception e)
        {
            Log.Error($"Error while processing {kind} '{provider.GetType().Name}':\n{e}");
        }
    }
}
