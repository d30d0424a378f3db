/*
 * Ties the generic named catalogs to InlineSprite, so that a modifier can take its sprites from an
 * asset or from a list of its own through one interface.
 */
namespace Halvane;

/// <summary>Where a modifier looks up the names of sprites.</summary>
[StateHierarchy, TypeMenuSuffix("SpriteProvider", "Provider")]
public interface ISpriteProvider : INamedCatalog<InlineSprite>;

[TypeDescription("Resolves names through an explicit GlyphoraSprites asset reference.")]
public sealed partial class AssetSpriteProvider : AssetNamedCatalog<InlineSprite, GlyphoraSprites>, ISpriteProvider;

[TypeDescription("Inline list of named sprites edited directly on the modifier.")]
public sealed partial class InlineSpriteProvider : InlineNamedCatalog<InlineSprite>, ISpriteProvider
{
    /// <summary>
    /// A null entry gives a null name instead of throwing.
    /// </summary>
    protected override string? GetEntryName(InlineSprite? entry) => entry?.Name;
}
