using System.Runtime.InteropServices;

namespace Halvane;

// Tiles whose texels come as pixels.
public abstract partial class GpuAtlas<TEntry>
{
    readonly List<PendingTile> pendingTiles = [];
    /// <summary>Where a key's tile lies in the queue.</summary>
    readonly FastLongDictionary<int> pendingIndex = new();

    /// <summary>Pixels on their way to a tile: 4 bytes each, the highest row first. They are rented, and go back once they were sent.</summary>
    record struct PendingTile(long key, TileSlot slot, byte[]? rgbaPixels, int pixelWidth, int pixelHeight, bool isBGRA);

    /// <summary>
    /// The entry of a key, made from the template if there is none. The atlas takes over the rented pixels in every case. Without pixels an
    /// unknown key gets no tile.
    /// </summary>
    protected TEntry EnsureTilePixels(long key, in TEntry template, byte[]? pixels, int width, int height, bool isBGRA)
    {
        var isQueued = false;
        try
        {
            if (entries.TryGetValue(key, out var entry)) return entry;
            if (width == 0 || height == 0 || pixels is null) return new TEntry { EncodedTile = -1, PageIndex = -1 };
            var slot = AllocateTile(gridUnit);
            Enqueue(new(key, slot, pixels, width, height, isBGRA));
            isQueued = true;
            entry = template;
            (entry.PageIndex, entry.EncodedTile, entry.RefCount) = (slot.PageIndex, slot.EncodedTile, 0);
            InsertEntry(key, entry);
            ProtectForBatch(key);
            return entry;
        }
        finally
        {
            if (!isQueued) ArrayPool<byte>.Return(pixels);
        }
    }

    /// <summary>Gives a known key new pixels. Of several in a frame only the last are uploaded. The atlas takes over the rented pixels.</summary>
    public bool TryUpdateTilePixels(long key, byte[]? pixels, int width, int height, bool isBGRA)
    {
        if (!entries.TryGetValue(key, out var entry) || pixels is null || entry.EncodedTile < 0)
        {
            ArrayPool<byte>.Return(pixels);
            return false;
        }
        Enqueue(new(key, new(entry.PageIndex, entry.EncodedTile), pixels, width, height, isBGRA));
        return true;
    }

    void Enqueue(in PendingTile tile)
    {
        if (pendingIndex.TryGetValue(tile.key, out var index))
        {
            ArrayPool<byte>.Return(pendingTiles[index].rgbaPixels);
            pendingTiles[index] = tile;
            return;
        }
        pendingIndex.AddOrUpdate(tile.key, pendingTiles.Count);
        pendingTiles.Add(tile);
    }

    /// <summary>The pixels of an entry that goes must not follow it: its tile may belong to another by then.</summary>
    void DropPending(long key)
    {
        if (!pendingIndex.TryGetValue(key, out var index)) return;
        ArrayPool<byte>.Return(pendingTiles[index].rgbaPixels);
        pendingIndex.Remove(key);
        RemoveUnordered(pendingTiles, index);
        if (index < pendingTiles.Count) pendingIndex.AddOrUpdate(pendingTiles[index].key, index);
    }

    void ReturnPendingTileBuffers()
    {
        foreach (var tile in pendingTiles) ArrayPool<byte>.Return(tile.rgbaPixels);
        pendingTiles.Clear();
        pendingIndex.Clear();
    }

    /// <summary>How many bytes a tile and its mip levels take, one after the other.</summary>
    internal static long TileBytes(int tileSize, int mipCount)
    {
        var bytes = 0L;
        for (var mip = 0; mip < mipCount; mip++) bytes += 4L * GpuUpload.MipSize(tileSize, mip) * GpuUpload.MipSize(tileSize, mip);
        return bytes;
    }

    /// <summary>Puts the picture inside the gutter, the lowest row first. What doesn't fit is cut off on the right and at the top.</summary>
    internal static void WriteTilePixels(Span<byte> destination, ReadOnlySpan<byte> pixels, int pixelWidth, int pixelHeight, bool isBGRA, int tileSize, int gutter)
    {
        var texels = MemoryMarshal.Cast<byte, uint>(destination)[..(tileSize * tileSize)];
        texels.Clear();
        var (width, height) = (Math.Min(pixelWidth, tileSize - 2 * gutter), Math.Min(pixelHeight, tileSize - 2 * gutter));
        for (var y = 0; y < height; y++)
        {
            var source = MemoryMarshal.Cast<byte, uint>(pixels).Slice((pixelHeight - 1 - y) * pixelWidth, width);
            var row = texels.Slice((gutter + y) * tileSize + gutter, width);
            source.CopyTo(row);
            if (!isBGRA) continue;
            foreach (ref var texel in row) texel = texel & 0xFF00FF00 | texel << 16 & 0xFF0000 | texel >> 16 & 0xFF;
        }
    }

    /// <summary>Makes each level behind the one before it: every texel the mean of four.</summary>
    internal static void DownsampleTileMips(Span<byte> tile, int tileSize, int mipCount)
    {
        for (var mip = 1; mip < mipCount; mip++)
        {
            var target = tile[(4 * tileSize * tileSize)..];
            var half = tileSize / 2;
            for (var y = 0; y < half; y++)
            {
                var lower = tile[(8 * y * tileSize)..];
                var upper = lower[(4 * tileSize)..];
                for (var x = 0; x < 4 * half; x++)
                {
                    var at = 8 * (x / 4) + x % 4;
                    target[4 * y * half + x] = (byte)(lower[at] + lower[at + 4] + upper[at] + upper[at + 4] + 2 >> 2);
                }
            }
            tile = target;
            tileSize = half;
        }
    }

    /// <summary>The queue as the upload sees it: a region for each mip level of each tile.</summary>
    readonly struct TileUploads(GpuAtlas<TEntry> atlas) : IGpuUploadItems
    {
        readonly int tileSize = atlas.gridUnit;
        readonly int tileMips = atlas.TileMipCount;
        readonly int tileBytes = checked((int)TileBytes(atlas.gridUnit, atlas.TileMipCount));

        public int Count => atlas.pendingTiles.Count;

        public int GetRegions(int index, long slotOffset, Span<GpuUploadRegion> regions, out int bytes)
        {
            var slot = atlas.pendingTiles[index].slot;
            atlas.DecodeTileXY(slot.EncodedTile, tileSize, out var x, out var y);
            for (var mip = 0; mip < tileMips; mip++)
            {
                var size = GpuUpload.MipSize(tileSize, mip);
                regions[mip] = GpuUploadRegion.ForLayers(mip, slot.PageIndex, 1, x >> mip, y >> mip, size, size, slotOffset, 4 * size, 4 * size * size);
                slotOffset += 4 * size * size;
            }
            bytes = tileBytes;
            return tileMips;
        }

        public void Write(int start, int count, Memory<byte> slot)
        {
            for (var i = 0; i < count; i++)
            {
                var tile = atlas.pendingTiles[start + i];
                var texels = slot.Span.Slice(i * tileBytes, tileBytes);
                WriteTilePixels(texels, tile.rgbaPixels, tile.pixelWidth, tile.pixelHeight, tile.isBGRA, tileSize, atlas.TileGutter);
                DownsampleTileMips(texels, tileSize, tileMips);
            }
        }

        public void Submitted(int start, int count)
        {
            foreach (ref var tile in CollectionsMarshal.AsSpan(atlas.pendingTiles).Slice(start, count))
            {
                ArrayPool<byte>.Return(tile.rgbaPixels);
                tile.rgbaPixels = null;
            }
        }
    }
}
