using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Ui.Palette;

/// <summary>
/// Asks the loader of the level mode that is played. A mode binds its own under itself:
/// <c>Container.Bind&lt;IPellorPaletteLoader, EndlessLoader&gt;(ELevelMode.Endless)</c>; all others have the default palette.
/// </summary>
public sealed class VelkPaletteVisualLoaderFactory(Container container, LevelModeProvider levelModeProvider, PellorPaletteVisualConfigsContainer configs)
    : IPellorPaletteLoader
{
    readonly PellorPaletteLoader m_defaultLoader = new(configs);

    public VelkPaletteVisualConfig? LoadVisualConfig(string id)
    {
        IPellorPaletteLoader? loader = null;
        if (id == "") loader = container.TryResolve<IPellorPaletteLoader>(levelModeProvider.GetCurrentLevelMode());
        return (loader ?? m_defaultLoader).LoadVisualConfig(id);
    }
}
