/*
 * Binds the palette configs as settings, the palette module, and the default loader that looks up
 * palettes in those configs by id.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Palette;

public sealed class VelkPaletteInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<PellorPaletteVisualConfigsContainer>();
        Container.Bind<IPellorPaletteModule, PellorPaletteModule>();
        Container.Bind<IPellorPaletteLoader, VelkPaletteBaseVisualLoader>();
    }
}
