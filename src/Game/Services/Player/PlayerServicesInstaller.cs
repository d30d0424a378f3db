/*
 * Registers the online check and the install referrer bridge with the container.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Services;

public sealed class PlayerServicesInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindAll<UserOnlineCheckController>();
        Container.Bind<InstallReffererBridge>();
    }
}
