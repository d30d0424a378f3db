/*
 * Binds the command's settings, and SaveCommandWaiter as an IWaiter that carries the command out.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

sealed class SaveCommandInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<SaveCommandConfig>();
        Container.Bind<IWaiter, SaveCommandWaiter>();
    }
}
