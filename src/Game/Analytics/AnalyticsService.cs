/*
 * Completes analytics events and hands them to the senders. CustomEvent empties the writer, lets
 * the default providers and then the decorators of that event name fill it, merges the result
 * beneath the caller's parameters, settles the type and tells each sender in turn. The writer is
 * shared by all calls, so one event must be finished before the next begins: a provider that sent
 * an event while filling would empty what was gathered so far.
 */
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

public static class AnalyticsRuntimeVars
{
    /// <summary>Where the attribution leaves the id that it knows the device by.</summary>
    public const string UserId = "Analytics.UserId";
}

/// <summary>Adds to each event what belongs to it, and gives it to the senders of all services. What one of them does wrong stays with it.</summary>
public sealed class AnalyticsService : IAnalytics
{
    const string DeviceId = "appsflyer_device_id";

    readonly IAnalyticsSender[] m_senders;
    readonly ILookup<string, IAnalyticsEventDecorator> m_parametersDecorators;
    readonly AnalyticsTypeRemapper m_analyticsTypeRemapper;
    readonly DefaultParamsProviderRegistry m_providersRegistry;
    readonly AnalyticsModel m_analyticsModel;
    readonly RuntimeVars m_runtimeVars;
    readonly AnalyticsParamWriter m_paramWriter = new();
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Analytics);
    AnalyticsStatus m_sendStatus;

    public AnalyticsService(IAnalyticsSender[] senders, IAnalyticsEventDecorator[] decorators, AnalyticsTypeRemapper analyticsTypeRemapper,
        DefaultParamsProviderRegistry providersRegistry, AnalyticsModel analyticsModel, RuntimeVars runtimeVars, AnalyticsStatus sendStatus = AnalyticsStatus.Enabled)
    {
        (m_senders, m_analyticsTypeRemapper, m_providersRegistry, m_runtimeVars) = (senders, analyticsTypeRemapper, providersRegistry, runtimeVars);
        // One name may have several decorators, and a name without any gives an empty sequence, so
        // the lookup needs no check.
        m_parametersDecorators = decorators.ToLookup(decorator => decorator.EventName);
        (m_analyticsModel, m_sendStatus) = (analyticsModel, sendStatus);
    }

    public void Initialize() => TellSenders(sender =>
    {
        // Comes before Initialize, so that no sender starts with a status that differs from the
        // one held here.
        if (sender.SendStatus != m_sendStatus) sender.OnShareAnalyticsDataValueSet(m_sendStatus);
        sender.Initialize();
    });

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
        // Runs even when default parameters are not wanted. Where a provider and a decorator give
        // the same name, the provider's value stays.
        foreach (var decorator in m_parametersDecorators[analyticsEvent.Name]) Fill(decorator.FillParameters, "event decorator", decorator);

        // Goes straight into the event before the writer's values are merged, so it wins over a
        // provider or decorator, but not over the caller.
        if (m_runtimeVars.TryGet<string>(AnalyticsRuntimeVars.UserId, out var id)) analyticsEvent.Parameters.TryAdd(DeviceId, id);
        // Only fills a gap: if a decorator has given a value of 4.99, that stays and the
        // cumulative revenue is left out.
        m_paramWriter.TryAdd("value", m_analyticsModel.Data.CumulativeRevenue);
        m_paramWriter.TryAdd("currency", "USD");
        // What the caller tells is meant, if others tell it too.
        foreach (var (name, value) in m_paramWriter.GetParameters()) analyticsEvent.Parameters.TryAdd(name, value);

        // A remapped type wins over the one that the caller passed.
        if (m_analyticsTypeRemapper.TryGetRemappedEventType(analyticsEvent.Name, out var remapped)) analyticsType = remapped;
        TellSenders(sender => sender.CustomEvent(analyticsEvent, analyticsType));
    }

    public void OnShareAnalyticsDataValueSet(AnalyticsStatus status)
    {
        // Kept so that Initialize can bring senders into line with a status that was set before it
        // ran.
        m_sendStatus = status;
        TellSenders(sender => sender.OnShareAnalyticsDataValueSet(status));
    }

    void TellSenders(Action<IAnalyticsSender> tell)
    {
        foreach (var sender in m_senders) Log.Try(() => tell(sender));
    }

    void Fill(Action<IAnalyticsParamWriter> fill, string kind, object provider)
    {
        try
        {
            fill(m_paramWriter);
        }
        catch (Exception e)
        {
            // What was written before the exception stays in the writer, and the event is still
            // sent.
            m_logger.LogError($"Error while processing {kind} '{provider.GetType().Name}':\n{e}");
        }
    }
}
