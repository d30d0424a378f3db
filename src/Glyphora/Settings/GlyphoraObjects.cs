namespace Halvane;

/// <summary>Pieces of screens that texts call by name.</summary>
public sealed class GlyphoraObjects : NamedCatalogAsset<InlineObject>
{
    protected override string? GetEntryName(InlineObject? entry) => entry?.Name;
}
