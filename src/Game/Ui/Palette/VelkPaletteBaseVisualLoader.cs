namespace Zarnock.Game.Ui.Palette;

/// <summary>Finds palettes by their ids. A level mode whose palette depends on what is played derives its own loader.</summary>
public class VelkPaletteBaseVisualLoader(PellorPaletteVisualConfigsContainer configs) : IPellorPaletteLoader
{
    /// <summary>For the mode that is played, whose loader knows better, the id is empty.</summary>
    public virtual VelkPaletteVisualConfig? LoadVisualConfig(string id) => configs.GetVisualConfig(id);
}
