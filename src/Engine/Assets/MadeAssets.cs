/*
 * Offers the one entry it is given as a source without files: asking for a path throws.
 */
namespace Zarnock.Engine.Assets;

/// <summary>Assets that code makes.</summary>
sealed class MadeAssets(AssetEntry entry) : AssetSource([entry])
{
    internal override string PathOf(AssetEntry entry) => throw new InvalidOperationException($"\"{entry.Address}\" has no file.");
}
