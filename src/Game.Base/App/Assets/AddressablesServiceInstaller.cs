using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Binds what brings content that did not come with the game.</summary>
sealed class AddressablesServiceInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AddressablesRemoteConfig>();
        Container.BindInterfaces<AddressablesLoadingService>();
        Container.Bind<IImageLoaderCore, ImageLoaderCore>();
        Container.Bind<ISpriteCreator, SpriteCreator>();
    }
}
