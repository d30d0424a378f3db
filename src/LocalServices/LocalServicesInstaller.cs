/*
 * Tells the container which local class stands behind each service interface that the game asks
 * for. Interfaces such as ICloudServices and IMediationSdk are bound to one class each, while the
 * web services are bound as themselves with BindAll. Those take no direct calls from the game's
 * interfaces but answer requests by path.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>Binds what stands on the player's own machine for every service outside of the game.</summary>
public sealed class LocalServicesInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<ICloudServices, LocalCloud>();
        Container.Bind<IStoreController, LocalStore>();
        Container.BindInterfaces<LocalAnalytics>();
        Container.Bind<IConsentService, LocalConsent>();
        // A LocalEndpoint can be reached only after its Initialize has added it to the
        // LocalServer.
        Container.BindAll<LocalCampaign>();
        Container.BindAll<LocalCalendar>();
        // LocalAdNetwork takes this in its constructor for its shops, reading time and permission
        // to load.
        Container.BindSettings<TownNoticesConfig>();
        Container.Bind<IMediationSdk, LocalAdNetwork>();
        Container.BindAll<LocalSecrets>();
        Container.Bind<IShareSheet, ClipboardShareSheet>();
        Container.Bind<IHaptics, SoundHaptics>();
        Container.BindInterfaces<TitleNotifications>();
        Container.Bind<IStoreReview, LocalStoreReview>();
        Container.Bind<IInstallReferrer, LocalInstallReferrer>();
        Container.BindAll<LocalCodes>();
        Container.BindAll<LocalSupportDesk>();
        Container.Bind<ISupportChat, LocalSupportChat>();
        Container.Bind<ISecretsManagerClient, LocalSecretsManager>();
        Container.Bind<ICloudDrive, LocalDrive>();
    }
}
