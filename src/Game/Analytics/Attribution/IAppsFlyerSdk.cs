namespace Zarnock.Game.Analytics;

/// <summary>The service that knows which campaign brought a player, and is told what came of it. It keeps what it is given until it has started.</summary>
public interface IAppsFlyerSdk
{
    /// <summary>The game was opened by a link: its parameters.</summary>
    event Action<IReadOnlyDictionary<string, object?>>? DeepLinkFound;

    /// <summary>The id under which the service knows the device.</summary>
    string AppsFlyerId { get; }

    /// <summary>Begins to report, purchases included. It ends with what is known of the installation, fails, or never ends.</summary>
    Task<IReadOnlyDictionary<string, object?>> Start(string developerKey, string appId, bool isDebug);

    void SendEvent(string eventName, Dictionary<string, string> parameters);
    void AnonymizeUser();
    void LogAdRevenue(AdRevenueRecord revenue, Dictionary<string, string> parameters);
    void LogConsumableTransaction(string transactionId);

    /// <summary>The service finds out that the game is gone when a message to this token comes back.</summary>
    void UpdateServerUninstallToken(string token, bool useSandbox);
}

public sealed record AdRevenueRecord(string MonetizationNetwork, MediationNetwork Mediation, string Currency, double Revenue);

/// <summary>The service's numbers for those who choose the advertisements.</summary>
public enum MediationNetwork
{
    Unknown = 0,
    LevelPlay = 2,
    Applovin = 3,
}
