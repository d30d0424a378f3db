using Zarnock.Game.Services;

namespace Zarnock.Game.Analytics;

public sealed class AnalyticsRudderStackConfig
{
    public CrossPlatformKey WriteKeys = new();

    /// <summary>Where events go, and where the client gets its own settings.</summary>
    public string DataPlaneUrl = "", ControlPlaneUrl = "";
    public int RequestTimeoutSec = 10;

    /// <summary>The first and the longest pause between two tries to start the client.</summary>
    public int BackgroundInitCooldownSec = 3, MaxBackgroundInitSec = 120;

    public string WriteKey => WriteKeys.GetKey();
}
