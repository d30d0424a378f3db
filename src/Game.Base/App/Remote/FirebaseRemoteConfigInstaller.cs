/*
 * Binds the settings, the mapper and the waiter that together bring remote values into the game's
 * settings.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

sealed class FirebaseRemoteConfigInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<FirebaseRemoteFieldsConfig>();
        Container.Bind<FirebaseRemoteConfigsMapper>();
        Container.Bind<IWaiter, FirebaseRemoteConfigWaiter>();
    }
}
