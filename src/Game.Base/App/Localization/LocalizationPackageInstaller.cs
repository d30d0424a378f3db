/*
 * Binds the provider that reads Terms; LocalizationInstaller then adds no dummy.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

sealed class LocalizationPackageInstaller : Installer
{
    public override void InstallBindings() => Container.BindAll<LocalizationPackageProvider>();
}
