/*
 * Registers the connection status, the Firebase set-up and the remote configuration with the
 * container. Settings are bound beside the classes for Firebase, and three waiters are bound as
 * IWaiter to do their part at start-up.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Binds what makes use of the cloud services.</summary>
sealed class CloudInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindInterfaces<ConnectionStatus>();
        Container.Bind<IWaiter, EngineServicesWaiter>();
        Container.BindSettings<FirebaseInfrastructureConfig>();
        Container.Bind<FirebaseInfrastructureInitializer>();
        Container.Bind<IWaiter, FirebaseInfrastructureWaiter>();
        Container.BindSettings<FirebaseRemoteFieldsConfig>();
        Container.Bind<FirebaseRemoteConfigsMapper>();
        Container.Bind<IWaiter, FirebaseRemoteConfigWaiter>();
    }
}
