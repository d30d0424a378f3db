using Zarnock.Engine;

namespace Zarnock.Game.Ui.Palette;

/// <summary>Finds palettes by their ids. Each kind of level has a loader of its own, which knows what is being played.</summary>
[Unfinished("the loaders of the kinds of levels: the empty id always gives the default palette")]
public class VelkPaletteBaseVisualLoader(PellorPaletteVisualConfigsContainer configs) : IPellorPaletteLoader
{
    public virtual VelkPaletteVisualConfig? LoadVisualConfig(string id) => configs.GetVisualConfig(id);
}
