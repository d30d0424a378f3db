using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>Reports when the loading screen comes and goes.</summary>
sealed class LoadingScreenStateObserver(SignalBus signalBus, IAnalytics analytics) : IInitializable, IDisposable
{
    public void Initialize() => signalBus.Subscribe<LoadingScreenStateChangedSignal>(OnStateChanged);
    public void Dispose() => signalBus.Unsubscribe<LoadingScreenStateChangedSignal>(OnStateChanged);

    void OnStateChanged(LoadingScreenStateChangedSignal signal) => analytics.CustomEvent("load_screen_ui", new()
    {
        ["action"] = signal.State == LoadingScreenState.Started ? "start" : "completed",
        ["request_timestamp"] = TimeExtensions.GetNowTimestamp().ToString(CultureInfo.InvariantCulture),
    }, trackDefaultParams: false);
}
