/*
 * Turns each change of the loading screen's state into a "load_screen_ui" event. Started is
 * reported as "start" and any other state as "completed".
 */
using System.Globalization;
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Reports when the loading screen comes and goes.</summary>
sealed class LoadingScreenStateObserver(SignalBus signalBus, IAnalytics analytics) : IInitializable, IDisposable
{
    readonly CompositeDisposable m_subscriptions = [];

    public void Initialize() => signalBus.Listen<LoadingScreenStateChangedSignal>(m_subscriptions, OnStateChanged);
    /// <summary>
    /// Clear ends the subscriptions but leaves the collection usable, so Initialize could fill it
    /// again; Dispose on the collection would not allow that.
    /// </summary>
    public void Dispose() => m_subscriptions.Clear();

    void OnStateChanged(LoadingScreenStateChangedSignal signal) => analytics.CustomEvent("load_screen_ui", new()
    {
        ["action"] = signal.State == LoadingScreenState.Started ? "start" : "completed",
        ["request_timestamp"] = TimeExtensions.GetNowTimestamp().ToString(CultureInfo.InvariantCulture),
    }, trackDefaultParams: false);
}
