/*
 * Binds the palette module, its settings and its loaders. The factory is bound without a key; it
 * finds the endless loader by the level mode under which that is bound here.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Ui.Palette;

public sealed class VelkPaletteInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<PellorPaletteVisualConfigsContainer>();
        Container.Bind<IPellorPaletteModule, PellorPaletteModule>();
        Container.Bind<IPellorPaletteLoader, VelkPaletteVisualLoaderFactory>();
        Container.Bind<IPellorPaletteLoader, VelkPaletteEndlessVisualLoader>(ELevelMode.Endless);
        Container.BindInterfaces<VelkPaletteChangeProcessor>();
    }
}
