namespace Zarnock.Game.Analytics;

public interface IFacebookSdk
{
    bool IsInitialized { get; }

    /// <summary>Ends when it has tried; <see cref="IsInitialized"/> tells how that went.</summary>
    Task Init(string appId, string clientToken);
    void ActivateApp();

    /// <summary>Whether it may note events by itself, and read the advertisers' id.</summary>
    void SetCollectionEnabled(bool isEnabled);
    void LogAppEvent(string eventName, IReadOnlyDictionary<string, object?> parameters);
}
