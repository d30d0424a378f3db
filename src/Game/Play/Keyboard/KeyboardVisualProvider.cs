using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>The keyboard's colours in the palette of what is being played.</summary>
public sealed class KeyboardVisualProvider(IPellorPaletteModule paletteModule)
{
    public KeyboardVisualData? GetVisualData() => paletteModule.GetCurrentVisualConfig()?.KeyboardData;
}
