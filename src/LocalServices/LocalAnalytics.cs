using Zarnock.Engine.Platform;
using Zarnock.Game.Analytics;

namespace Zarnock.LocalServices;

/// <summary>
/// Stands where four services would take reports away. It is ready at once, accepts everything and keeps nothing: who wants to read the events
/// switches on the game's own log of them.
/// </summary>
sealed class LocalAnalytics : IFacebookSdk, IFirebaseAnalytics, IAppsFlyerSdk, IRudderStackClient
{
    public event Action<UnsentAnalyticsEvent>? Succeeded;

    // Nothing is sent, so nothing fails; and no link opens the game.
    public event Action<UnsentAnalyticsEvent, Exception>? Failed { add { } remove { } }
    public event Action<IReadOnlyDictionary<string, object?>>? DeepLinkFound { add { } remove { } }

    public bool IsInitialized => true;
    public string AppsFlyerId => Device.Current.Id;

    public Task Init(string appId, string clientToken) => Task.CompletedTask;
    public void ActivateApp() { }
    public void SetCollectionEnabled(bool isEnabled) { }
    public void LogAppEvent(string eventName, IReadOnlyDictionary<string, object?> parameters) { }

    public void SetUserProperty(string name, string value) { }
    public void LogEvent(string eventName, KeyValuePair<string, object>[] parameters) { }

    /// <summary>No campaign has brought the player.</summary>
    public Task<IReadOnlyDictionary<string, object?>> Start(string developerKey, string appId, bool isDebug) =>
        Task.FromResult<IReadOnlyDictionary<string, object?>>(new Dictionary<string, object?>());

    public void SendEvent(string eventName, Dictionary<string, string> parameters) { }
    public void AnonymizeUser() { }
    public void LogAdRevenue(AdRevenueRecord revenue, Dictionary<string, string> parameters) { }
    public void LogConsumableTransaction(string transactionId) { }
    public void UpdateServerUninstallToken(string token, bool useSandbox) { }

    public Task Initialize(AnalyticsRudderStackConfig config, bool isTrackingAllowed, CancellationToken token) => Task.CompletedTask;
    public void Track(UnsentAnalyticsEvent trackedEvent, IReadOnlyDictionary<string, object?> context) => Succeeded?.Invoke(trackedEvent);
}
