/*
 * Ties the generic named catalogs to InlineObject, so that a modifier can take its entries from an
 * asset or from a list of its own through one interface.
 */
namespace Halvane;

/// <summary>Where a modifier looks up the names of objects.</summary>
[StateHierarchy, TypeMenuSuffix("ObjProvider", "Provider")]
public interface IObjProvider : INamedCatalog<InlineObject>;

[TypeDescription("Resolves names through an explicit GlyphoraObjects asset reference.")]
public sealed partial class AssetObjProvider : AssetNamedCatalog<InlineObject, GlyphoraObjects>, IObjProvider;

[TypeDescription("Inline list of named inline objects edited directly on the modifier.")]
public sealed partial class InlineObjProvider : InlineNamedCatalog<InlineObject>, IObjProvider
{
    /// <summary>
    /// A null entry gives a null name instead of throwing.
    /// </summary>
    protected override string? GetEntryName(InlineObject? entry) => entry?.Name;
}
