namespace Zarnock.Game.App;

public sealed class TimeCoreConfig
{
    public bool EnableAutoUpdateTimerInStart = true;

    /// <summary>Ask for the server's time only until it answered once.</summary>
    public bool OnetimeSynchronization = true;
    public bool EnableCooldownTimerInStart = true;

    /// <summary>Seconds between two tries to get the server's time.</summary>
    public int CooldownDuration = 30;

    /// <summary>How many seconds the device's clock may be off before the time is doubted.</summary>
    public int BorderFraud = 360;
}
