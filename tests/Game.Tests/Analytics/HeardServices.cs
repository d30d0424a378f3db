/*
 * Takes the place of all four analytics services in one object, so that a test can read back what
 * the game reported. Bind swaps it into a game's container. The methods that send events all pass
 * through Hear, which notes the event under its service or throws for the one named in Broken.
 * RudderStack's events are kept in Tracked as well, because Deliver and Lose need the very object
 * to tell the game what became of it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Tests.Analytics;

/// <summary>The four services that take reports, with a note of all that they were told.</summary>
sealed class HeardServices : IFacebookSdk, IFirebaseAnalytics, IAppsFlyerSdk, IRudderStackClient
{
    public event Action<UnsentAnalyticsEvent>? Succeeded;
    public event Action<UnsentAnalyticsEvent, Exception>? Failed;
    public event Action<IReadOnlyDictionary<string, object?>>? DeepLinkFound;

    /// <summary>
    /// Holds the values in the form in which the service got them, so the same event may carry a
    /// long for Firebase and a string for AppsFlyer.
    /// </summary>
    public List<(AnalyticsType Service, string Name, Dictionary<string, object?> Parameters)> Events { get; } = [];
    public List<UnsentAnalyticsEvent> Tracked { get; } = [];
    public Dictionary<string, string> UserProperties { get; } = [];
    /// <summary>
    /// Belongs to the latest tracked event only; each call of Track replaces it.
    /// </summary>
    public IReadOnlyDictionary<string, object?> Context { get; private set; } = new Dictionary<string, object?>();
    public bool IsCollecting { get; private set; }
    public bool IsAnonymous { get; private set; }
    public List<AdRevenueRecord> Revenue { get; } = [];
    public List<string> Transactions { get; } = [];

    /// <summary>The service that throws at every event.</summary>
    public AnalyticsType Broken { get; set; }
    /// <summary>
    /// Runs anew at each Initialize, so a test can let some attempts throw and later ones pass, or
    /// swap it between two runs.
    /// </summary>
    public Func<Task> StartPipeline { get; set; } = () => Task.CompletedTask;
    /// <summary>
    /// A task that is not completed yet makes the game wait for the answer of Start.
    /// </summary>
    public Task<IReadOnlyDictionary<string, object?>> Conversion { get; set; } = Task.FromResult<IReadOnlyDictionary<string, object?>>(new Dictionary<string, object?>());

    public bool IsInitialized => true;
    public string AppsFlyerId => "device-7";

    public void Bind(Container container)
    {
        container.Unbind<IFacebookSdk>();
        container.Unbind<IFirebaseAnalytics>();
        container.Unbind<IAppsFlyerSdk>();
        container.Unbind<IRudderStackClient>();
        container.BindAll(this);
    }

    /// <summary>The names of the events that a service got, of those that begin with one of some words.</summary>
    public string[] Names(AnalyticsType service, params string[] beginnings) =>
        [.. Events.Where(heard => heard.Service == service && Array.Exists(beginnings, heard.Name.StartsWith)).Select(heard => heard.Name)];

    /// <summary>
    /// Throws unless the service got exactly one event of that name, so reading the values also
    /// proves that it was sent once.
    /// </summary>
    public Dictionary<string, object?> Single(string name, AnalyticsType service = AnalyticsType.Firebase) =>
        Events.Single(heard => heard.Service == service && heard.Name == name).Parameters;

    /// <summary>
    /// Picks the latest of that name, as an event that was lost is tracked again when it is sent
    /// again.
    /// </summary>
    public void Deliver(string name) => Succeeded?.Invoke(Tracked.Last(tracked => tracked.Name == name));
    public void Lose(string name) => Failed?.Invoke(Tracked.Last(tracked => tracked.Name == name), new IOException());
    public void OpenLink(Dictionary<string, object?> parameters) => DeepLinkFound?.Invoke(parameters);

    public void LogAppEvent(string eventName, IReadOnlyDictionary<string, object?> parameters) => Hear(AnalyticsType.Facebook, eventName, parameters);
    public void LogEvent(string eventName, KeyValuePair<string, object>[] parameters) => Hear(AnalyticsType.Firebase, eventName, parameters);
    public void SendEvent(string eventName, Dictionary<string, string> parameters) => Hear(AnalyticsType.Appsflyer, eventName, parameters);

    public void Track(UnsentAnalyticsEvent trackedEvent, IReadOnlyDictionary<string, object?> context)
    {
        // Comes first because it throws when RudderStack is the broken one; then neither Tracked
        // nor Context changes.
        Hear(AnalyticsType.RudderStack, trackedEvent.Name, trackedEvent.Parameters);
        Tracked.Add(trackedEvent);
        Context = context;
    }

    public Task Init(string appId, string clientToken) => Task.CompletedTask;
    public Task Initialize(AnalyticsRudderStackConfig config, bool isTrackingAllowed, CancellationToken token) => StartPipeline();
    public Task<IReadOnlyDictionary<string, object?>> Start(string developerKey, string appId, bool isDebug) => Conversion;
    public void ActivateApp() { }
    public void SetCollectionEnabled(bool isEnabled) => IsCollecting = isEnabled;
    public void SetUserProperty(string name, string value) => UserProperties[name] = value;
    public void AnonymizeUser() => IsAnonymous = true;
    public void LogAdRevenue(AdRevenueRecord revenue, Dictionary<string, string> parameters) => Revenue.Add(revenue);
    public void LogConsumableTransaction(string transactionId) => Transactions.Add(transactionId);
    public void UpdateServerUninstallToken(string token, bool useSandbox) { }

    /// <summary>
    /// The throw happens while the argument is worked out, so a broken service notes nothing.
    /// ToDictionary throws too when a name comes twice among the parameters, which makes a doubled
    /// parameter show up as an error of that service.
    /// </summary>
    void Hear<T>(AnalyticsType service, string name, IEnumerable<KeyValuePair<string, T>> parameters) =>
        Events.Add(service == Broken ? throw new IOException("Broken.") : (service, name, parameters.ToDictionary(entry => entry.Key, entry => (object?)entry.Value)));
}
