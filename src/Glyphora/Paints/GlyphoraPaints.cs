namespace Halvane;

/// <summary>A library of paints.</summary>
public sealed class GlyphoraPaints : NamedCatalogAsset<PaintSwatch>
{
    protected override string? GetEntryName(PaintSwatch entry) => entry.name;
}
