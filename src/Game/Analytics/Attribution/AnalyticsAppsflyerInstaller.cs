/*
 * Registers what the attribution needs with the container: settings, the manager, the event
 * sender, two start-up steps and the purchase tracker. The classes bound here take an
 * IAppsFlyerSdk, which has to be bound elsewhere.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Analytics;

public sealed class AppsFlyerConfig
{
    /// <summary>The developer's key, and the name of the game in each store.</summary>
    public CrossPlatformKey Key = new(), AppId = new();

    /// <summary>Seconds that the start waits to learn what brought the player.</summary>
    public float ConversionDataTimeout = 3;
    public bool IsDebugging;
    public bool UninstallTrackingEnabled = true, UseUninstallSandbox;
}

sealed class AnalyticsAppsflyerInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AppsFlyerConfig>();
        // Needed under its own type as well as its interface, since AppsflyerWaiter asks for the
        // class.
        Container.BindAll<AppsFlyerManager>();
        Container.Bind<IAnalyticsSender, AppsflyerAnalyticsSender>();
        Container.Bind<IWaiter, AppsflyerWaiter>();
        Container.Bind<IWaiter, AppsflyerTrackUninstallsWaiter>();
        Container.BindAll<IAPPurchaseTracker>();
        Container.Bind<IProjectKeysProvider, AppsflyerProjectKeysProvider>();
    }
}

sealed class AppsflyerProjectKeysProvider(AppsFlyerConfig config) : IProjectKeysProvider
{
    /// <summary>
    /// The key is masked before it enters the dictionary, so whoever lists the project keys doesn't
    /// get the whole of it.
    /// </summary>
    public void PopulateDictionary(IDictionary<string, string> keysDict) => keysDict["Appsflyer Dev Key"] = config.Key.GetKey().Masked();
}
