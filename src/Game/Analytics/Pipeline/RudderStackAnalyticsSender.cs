/*
 * Passes events to the RudderStack client and saves those it can't take. SendEvent first offers
 * the saved events again, then tracks the new one, and stores it if the client isn't ready or
 * throws. A saved event handed to the client is in flight until Succeeded removes it from the save
 * or Failed frees it for another try. StartCaching lets events in before the client runs;
 * TryInitializeAsync starts the client and empties the backlog.
 */
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Analytics;

/// <summary>
/// What the client can't take is saved, and offered again with each later event. It stays saved until the client tells that it has arrived.
/// Everything here happens on the main thread.
/// </summary>
sealed class RudderStackAnalyticsSender(IRudderStackClient client, AnalyticsRudderStackConfig config, RudderStackCustomOptions customOptions,
    RudderStackCacheDataModel dataModel, RuntimeVars runtimeVars, GameHost host, IAnalyticsLogger analyticsLogger, AnalyticsStatus status = AnalyticsStatus.Enabled)
    : AbstractAnalyticsSender(analyticsLogger, status), IDisposable
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.RudderStack);
    /// <summary>
    /// Guids of saved events that the client has taken but not yet answered for, always a part of
    /// UnsentEvents. It isn't saved, so after a restart all of them are offered again with the same
    /// guid.
    /// </summary>
    readonly HashSet<string> m_inFlightGuids = [];
    bool m_sdkInitialized, m_isCaching;

    protected override bool IsInitialized => m_sdkInitialized || m_isCaching;
    protected override AnalyticsType AnalyticsType => AnalyticsType.RudderStack;

    OrderedDictionary<string, UnsentAnalyticsEvent> UnsentEvents => dataModel.Data.UnsentEvents;

    public async Task<InitResult> TryInitializeAsync(CancellationToken token = default)
    {
        // Keeps a second call from hooking the client's events twice.
        if (m_sdkInitialized) return InitResult.Ok();
        try
        {
            // Not awaited, so a slow advertisers' id doesn't delay the start; early events may go
            // without the later context values.
            customOptions.Init().Forget();
            var isTrackingAllowed = runtimeVars.GetOrDefault<bool>(IdfaController.AttGrantedRuntimeVarKey);
            m_logger.LogDebug($"Passing 'att_granted' runtime var to RSClient. Value: '{isTrackingAllowed}'");
            await client.Initialize(config, isTrackingAllowed, token);
        }
        catch (Exception e)
        {
            // Every failure, cancellation too, comes back as a result, and no handlers are hooked,
            // so the caller can simply try again.
            return InitResult.Error(e, token);
        }
        client.Succeeded += OnRSSucceeded;
        client.Failed += OnRSFailed;
        // Has to be set before the resend below, which does nothing without it.
        m_sdkInitialized = true;
        m_logger.Log("RudderStack analytics initialized");
        OnInitialized();
        TryResendUnsentEvents();
        return InitResult.Ok();
    }

    /// <summary>The client may be long in coming: from now on events wait in the save, where they outlast the run.</summary>
    public void StartCaching()
    {
        m_isCaching = true;
        OnInitialized();
    }

    public void Dispose()
    {
        client.Succeeded -= OnRSSucceeded;
        client.Failed -= OnRSFailed;
    }

    protected override void SendEvent(string eventName, IReadOnlyDictionary<string, object?> parameters)
    {
        var unsent = new UnsentAnalyticsEvent { Name = eventName, Timestamp = host.Time.UtcNow, Parameters = ToTexts(parameters) };
        // Set before the event is tracked or stored, as the guid is its key in the save and in
        // flight.
        unsent.Parameters[UnsentAnalyticsEvent.GuidEventParamKey] = Guid.NewGuid().ToString();
        // Older events go first, to keep the order as far as possible.
        TryResendUnsentEvents();
        if (m_sdkInitialized && TryTrack(unsent)) return;
        m_logger.LogTrace($"Caching event {unsent}");
        UnsentEvents.Add(unsent.Guid, unsent);
        dataModel.Save();
    }

    void TryResendUnsentEvents()
    {
        // Equal counts mean that every saved event is in flight already. With three saved and one
        // in flight, two are offered.
        if (!m_sdkInitialized || !HasConsent || UnsentEvents.Count == m_inFlightGuids.Count) return;
        UnsentAnalyticsEvent[] waiting = [.. UnsentEvents.Values.Where(unsent => !m_inFlightGuids.Contains(unsent.Guid))];
        m_logger.LogDebug($"Have {waiting.Length} unsent events ({m_inFlightGuids.Count} more in flight). Trying to resend them...");
        foreach (var unsent in waiting)
        {
            // One refusal ends the round; this event and those after it wait for the next.
            if (!TryTrack(unsent)) return;
            m_inFlightGuids.Add(unsent.Guid);
        }
    }

    bool TryTrack(UnsentAnalyticsEvent unsent)
    {
        try
        {
            client.Track(unsent, customOptions.Context);
            m_logger.LogDebug($"Successfully sent event {unsent}");
            return true;
        }
        catch (Exception e)
        {
            m_logger.LogWarning($"Failed to track event {unsent}, caching it for a later retry: {e}");
            return false;
        }
    }

    /// <summary>
    /// The client may call from any thread, and posting to the main thread keeps the set and the
    /// save free of locks.
    /// </summary>
    void OnRSSucceeded(UnsentAnalyticsEvent sent) => host.Post(() =>
    {
        m_logger.LogDebug($"Event {sent} sent successfully");
        m_inFlightGuids.Remove(sent.Guid);
        // Events tracked at the first try were never saved, so nothing is removed and no save is
        // needed.
        if (UnsentEvents.Remove(sent.Guid)) dataModel.Save();
    });

    void OnRSFailed(UnsentAnalyticsEvent unsent, Exception error) => host.Post(() =>
    {
        // The event stays in the save and goes out again with the next resend. One that was never
        // saved isn't in the set, and nothing happens.
        if (m_inFlightGuids.Remove(unsent.Guid)) m_logger.LogDebug($"Failed to send cached event {unsent}, will retry later: {error}");
    });
}
