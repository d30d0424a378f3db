/*
 * Binds ConnectionStatus under its interfaces, for reading and for control.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

sealed class ConnectionInfrastructureInstaller : Installer
{
    public override void InstallBindings() => Container.BindInterfaces<ConnectionStatus>();
}
