using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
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

sealed class AnalyticsRudderStackInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AnalyticsRudderStackConfig>();
        Container.BindSettings<TestDeviceConfig>();
        Container.BindAll<RudderStackAnalyticsSender>();
        Container.Bind<IWaiter, RudderStackWaiter>();
        Container.Bind<IProjectKeysProvider, RudderStackProjectKeysProvider>();
        Container.Bind<RudderStackCustomOptions>();
        Container.Bind<RudderStackIniter>();
        Container.Bind<TestDeviceFlagResolver>();
        Container.BindDebugPanel<RudderStackDebugPanel>();
    }
}

sealed class RudderStackProjectKeysProvider(AnalyticsRudderStackConfig config) : IProjectKeysProvider
{
    public void PopulateDictionary(IDictionary<string, string> keysDict)
    {
        keysDict["RudderStack Key"] = config.WriteKey.Masked();
        keysDict["RudderStack Control Plane URL"] = config.ControlPlaneUrl;
        keysDict["RudderStack Data Plane URL"] = config.DataPlaneUrl;
    }
}
