namespace Zarnock.Engine.Assets;

/// <summary>Assets that code makes.</summary>
sealed class MadeAssets(AssetEntry entry) : AssetSource([entry])
{
    internal override byte[] Read(AssetEntry entry) => throw new InvalidOperationException($"\"{entry.Address}\" has no file.");
}
