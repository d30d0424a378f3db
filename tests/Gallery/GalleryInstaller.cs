using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Gallery;

/// <summary>The services that templates need to be seen, without a game behind them.</summary>
sealed class GalleryInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<PellorPaletteVisualConfigsContainer>();
        Container.Bind<IPellorPaletteModule, PellorPaletteModule>();
        Container.Bind<IPellorPaletteLoader, VelkPaletteBaseVisualLoader>();
    }
}
