namespace Zarnock.Game.App;

/// <summary>Whether the game may treat itself as online.</summary>
public interface IConnectionStatus
{
    bool IsConnectionEnabled { get; }
}

/// <summary>Lets others say that it may not, whatever the network does.</summary>
public interface IConnectionStatusController
{
    void UpdateAdditionalConnectionFlag(bool isEnabled);
}

sealed class ConnectionStatus : IConnectionStatus, IConnectionStatusController
{
    bool m_additionalConnectionFlag = true;

    public bool IsConnectionEnabled => m_additionalConnectionFlag && NetworkExtension.CheckInternetConnection();

    public void UpdateAdditionalConnectionFlag(bool isEnabled) => m_additionalConnectionFlag = isEnabled;
}
