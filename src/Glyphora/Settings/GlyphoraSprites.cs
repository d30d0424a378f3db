namespace Halvane;

/// <summary>Pictures that texts call by name.</summary>
public sealed class GlyphoraSprites : NamedCatalogAsset<InlineSprite>
{
    protected override string? GetEntryName(InlineSprite? entry) => entry?.Name;
}
