/*
 * Holds the queue, the consent and the logging that the senders of each service share. CustomEvent
 * queues an event meant for this service and then tries to empty the queue; the same is tried when
 * the consent changes and when a subclass calls OnInitialized. Subclasses say whether the service
 * is ready and pass a single event on in SendEvent.
 */
using System.Collections;
using System.Globalization;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>
/// Takes the events that are meant for one service. They wait, in their order, until the service is ready and the player has agreed; when he
/// declines, they are dropped.
/// </summary>
public abstract class AbstractAnalyticsSender(IAnalyticsLogger analyticsLogger, AnalyticsStatus status) : IAnalyticsSender
{
    readonly Queue<AnalyticsEvent> m_awaitingAnalyticsEvents = [];
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Analytics);

    public AnalyticsStatus SendStatus { get; private set; } = status;

    protected abstract bool IsInitialized { get; }
    protected abstract AnalyticsType AnalyticsType { get; }
    protected bool HasConsent => SendStatus == AnalyticsStatus.Enabled;

    public virtual void Initialize() { }

    public void CustomEvent(AnalyticsEvent analyticsEvent, AnalyticsType analyticsType)
    {
        // Any status other than Disabled lets the event into the queue, so events gather while the
        // player's answer is still open.
        if (!analyticsType.HasFlag(AnalyticsType) || SendStatus == AnalyticsStatus.Disabled) return;
        m_awaitingAnalyticsEvents.Enqueue(analyticsEvent);
        SendAwaitingAnalyticsEvents();
    }

    public virtual void OnShareAnalyticsDataValueSet(AnalyticsStatus status)
    {
        SendStatus = status;
        // The new status is set before this, so nothing can join the queue again after it is
        // emptied.
        if (status == AnalyticsStatus.Disabled) m_awaitingAnalyticsEvents.Clear();
        SendAwaitingAnalyticsEvents();
    }

    /// <summary>To be called when the service has become ready.</summary>
    protected virtual void OnInitialized() => SendAwaitingAnalyticsEvents();

    protected abstract void SendEvent(string eventName, IReadOnlyDictionary<string, object?> parameters);

    /// <summary>For services that take nothing but texts.</summary>
    protected static Dictionary<string, string> ToTexts(IReadOnlyDictionary<string, object?> parameters) =>
        parameters.ToDictionary(parameter => parameter.Key, parameter => ToText(parameter.Value));

    /// <summary>
    /// Texts are sequences of characters too, so they are kept out of the list case. A list of 1,
    /// null and "a" becomes "[1,NULL,a]", and 1.5 keeps its point in every culture.
    /// </summary>
    protected static string ToText(object? value) => value switch
    {
        null => "NULL",
        IEnumerable list and not string => $"[{string.Join(',', list.Cast<object?>().Select(ToText))}]",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    /// <summary>
    /// Consent and readiness are checked again before each event. An event has left the queue
    /// before it is delivered, so one that fails is not sent a second time.
    /// </summary>
    void SendAwaitingAnalyticsEvents()
    {
        while (HasConsent && IsInitialized && m_awaitingAnalyticsEvents.TryDequeue(out var analyticsEvent)) Log.Try(() => Deliver(analyticsEvent));
    }

    void Deliver(AnalyticsEvent analyticsEvent)
    {
        // Sent before it is logged, so an event whose sending throws does not appear in the logs
        // as sent.
        SendEvent(analyticsEvent.Name, analyticsEvent.Parameters);
        analyticsLogger.WriteLog(AnalyticsType, analyticsEvent);
        if (m_logger.IsEnabled(LogLevel.Info)) m_logger.Log($"[event_{AnalyticsType.ToString().ToLowerInvariant()}] {analyticsEvent}");
    }
}
