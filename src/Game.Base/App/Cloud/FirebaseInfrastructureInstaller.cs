/*
 * Binds the initializer with its settings, and the waiter that runs it as one of the IWaiter
 * steps.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

sealed class FirebaseInfrastructureInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<FirebaseInfrastructureConfig>();
        Container.Bind<FirebaseInfrastructureInitializer>();
        Container.Bind<IWaiter, FirebaseInfrastructureWaiter>();
    }
}
