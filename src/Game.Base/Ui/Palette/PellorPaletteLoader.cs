namespace Zarnock.Game.Ui.Palette;

/// <summary>Finds palettes by their ids; the empty one finds the default palette.</summary>
public class PellorPaletteLoader(PellorPaletteVisualConfigsContainer configs) : IPellorPaletteLoader
{
    public virtual VelkPaletteVisualConfig? LoadVisualConfig(string id) => configs.GetVisualConfig(id);
}
