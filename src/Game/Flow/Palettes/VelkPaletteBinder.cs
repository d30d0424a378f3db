using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

/// <summary>Applies an entry of a kind that only this game's palettes have. Where the palette lacks it, everything stays as it is.</summary>
public abstract class VelkPaletteBinder<T> : PellorPaletteBinder where T : PellorPaletteData
{
    protected abstract T? GetData(VelkPaletteVisualConfig config);
    protected abstract void Apply(T data);

    protected sealed override void SetData()
    {
        if (VisualConfig is { } config && GetData(config) is { } data) Apply(data);
    }
}

/// <summary>Gives a graphic the colour of solved letters.</summary>
/// <param name="overrideAlpha">Counts in place of the palette's.</param>
public sealed class CellDefaultStyleBinder(Graphic image, float? overrideAlpha = null) : VelkPaletteBinder<CellPaletteVisualData>
{
    protected override CellPaletteVisualData GetData(VelkPaletteVisualConfig config) => config.CellVisualData;
    protected override void Apply(CellPaletteVisualData data) => image.Color = data.DefaultCellColor.WithAlpha(overrideAlpha ?? data.DefaultCellColor.A);
}

/// <summary>Lets the palette say whether a picture is stretched, sliced, tiled or filled.</summary>
public sealed class ImageTypeBinder(string parameterId, Image targetImage) : VelkPaletteBinder<ImageTypePaletteData>
{
    protected override ImageTypePaletteData? GetData(VelkPaletteVisualConfig config) => config.Find<ImageTypePaletteData>(parameterId);
    protected override void Apply(ImageTypePaletteData data) => targetImage.Type = data.ImageType;
}
