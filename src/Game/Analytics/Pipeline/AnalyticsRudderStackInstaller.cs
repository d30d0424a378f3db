/*
 * Registers what RudderStack needs with the container: settings, sender, initer, test device
 * resolver and debug panel. The sender also takes an IRudderStackClient, which is not bound here.
 * RudderStackProjectKeysProvider writes the key and both URLs into a shared dictionary of project
 * keys.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Services;

namespace Zarnock.Game.Analytics;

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
        // Only the write key is masked; the two URLs are given in full.
        keysDict["RudderStack Key"] = config.WriteKey.Masked();
        keysDict["RudderStack Control Plane URL"] = config.ControlPlaneUrl;
        keysDict["RudderStack Data Plane URL"] = config.DataPlaneUrl;
    }
}
