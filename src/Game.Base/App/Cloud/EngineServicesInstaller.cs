/*
 * Adds the start of the cloud services to the waiters.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

sealed class EngineServicesInstaller : Installer
{
    public override void InstallBindings() => Container.Bind<IWaiter, EngineServicesWaiter>();
}
