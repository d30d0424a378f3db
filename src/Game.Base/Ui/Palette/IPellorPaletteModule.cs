using R3;

namespace Zarnock.Game.Ui.Palette;

/// <summary>Knows the palette in which the screens are to appear.</summary>
public interface IPellorPaletteModule
{
    /// <summary>The current palette was set, or forgotten.</summary>
    Observable<Unit> PaletteUpdated { get; }

    VelkPaletteVisualConfig? GetCurrentVisualConfig(bool forceUpdate = false);

    /// <summary>Another palette, without making it the current one.</summary>
    VelkPaletteVisualConfig? GetVisualConfig(string id);
    void SetPalette(string id);

    /// <summary>Forgets the current palette: the next to ask has that of what is then played.</summary>
    void ResetPalette();
}
