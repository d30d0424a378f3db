using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Comes after the installer of the real texts.</summary>
sealed class LocalizationInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<IWaiter, LocalizationWaiter>();
        if (!Container.Has<ILocalizationProvider>()) Container.Bind<ILocalizationProvider, DummyLocalizationProvider>();
    }
}
