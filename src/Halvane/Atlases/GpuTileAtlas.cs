using Zarnock.Engine;

namespace Halvane;

/// <summary>An atlas of pictures, each in a tile of its own.</summary>
public sealed class GpuTileAtlas(GpuAtlasConfig config) : GpuAtlas<GpuTilePlacement>(config)
{
    /// <summary>
    /// Holds the tile of a key until it is released. Given pixels are uploaded, also for a key that has a tile; the atlas takes over the rented array.
    /// </summary>
    /// <param name="pixels">4 bytes each, the highest row first.</param>
    public GpuTilePlacement Rent(long key, byte[]? pixels, int width, int height, bool isBGRA = false)
    {
        if (!TryGetEntry(key, out var placement)) placement = EnsureTilePixels(key, default, pixels, width, height, isBGRA);
        else if (pixels is not null) TryUpdateTilePixels(key, pixels, width, height, isBGRA);
        AddRef(key);
        return placement;
    }

    /// <summary>The picture's place on its page, as shares of it.</summary>
    public Rect GetTileUv(in GpuTilePlacement placement)
    {
        var size = TileSizeFromEncoded(placement.EncodedTile);
        DecodeTileXY(placement.EncodedTile, size, out var x, out var y);
        var content = (size - 2 * TileGutter) * InversePageSize;
        return new Rect((x + TileGutter) * InversePageSize, (y + TileGutter) * InversePageSize, content, content);
    }
}
