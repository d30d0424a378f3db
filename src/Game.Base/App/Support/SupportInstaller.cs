/*
 * Binds the two remote settings classes, so that the container can supply them.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

sealed class SupportInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<GamePlayConfig>();
        Container.BindSettings<ProjectDebugConfig>();
    }
}
