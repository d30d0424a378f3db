/*
 * Gives tests an atlas whose uploads they can drive and check. Add and Relocate give a key a tile
 * and queue it; Commit flushes, which reaches FlushPendingWork and hands the queue over as Items.
 * Those name the region of each tile and have workers fill its bytes, and the queue is emptied
 * only once delivery succeeds. Read then fetches the texels from the published texture, while
 * Dropped and Placed record what the base class reports.
 */
using Zarnock.Engine.Drawing;

namespace Halvane.Tests;

/// <summary>An atlas whose tiles are filled by workers, each with the low byte of its key.</summary>
sealed class WorkerAtlas(params int[] tileSizes)
    : GpuAtlas<GpuTilePlacement>(new GpuAtlasConfig { PageSize = 128, TileSizes = tileSizes, PixelTiles = false, Format = TextureFormat.R8, Label = "Test" })
{
    // Holds keys instead of placements, so that an upload looks up where the tile lies at that
    // moment, even if it was moved after it was queued.
    readonly List<long> m_queue = [];

    public List<GpuTilePlacement> Dropped { get; } = [];
    public Dictionary<long, GpuTilePlacement> Placed { get; } = [];
    public bool FollowsCompaction { get; set; } = true;

    protected override bool HasConsumerPendingWork => m_queue.Count > 0;

    public GpuTilePlacement Add(long key, int tileSize)
    {
        // The entry is inserted before the key is queued, because GetRegions finds the tile
        // through the entry.
        var slot = AllocateTile(tileSize);
        var placement = new GpuTilePlacement { PageIndex = slot.PageIndex, EncodedTile = slot.EncodedTile };
        InsertEntry(key, placement);
        ProtectForBatch(key);
        m_queue.Add(key);
        return placement;
    }

    public GpuTilePlacement Relocate(long key, int tileSize)
    {
        // The key must already be in the atlas. RelocateEntry changes only this local placement,
        // so UpdateEntry has to store it back.
        TryGetEntry(key, out var placement);
        RelocateEntry(key, tileSize, ref placement);
        m_queue.Add(key);
        UpdateEntry(key, placement);
        ProtectForBatch(key);
        return placement;
    }

    public void Reconfigure(int pageSize) => ReconfigureStorage(pageSize, Format);

    /// <summary>Flushes and commits as a frame does.</summary>
    public bool Commit()
    {
        var flushed = FlushPending();
        // Presentation is committed only after a successful flush; after a failed one the queue
        // still waits for the next Commit.
        if (flushed) CommitPresentationAfterPublication();
        return flushed;
    }

    /// <summary>The tile's texels as the published texture holds them.</summary>
    public byte[] Read(long key)
    {
        Assert.True(TryGetEntry(key, out var placement));
        var size = TileSizeFromEncoded(placement.EncodedTile);
        DecodeTileXY(placement.EncodedTile, size, out var x, out var y);
        // One byte a texel, as the format is R8.
        var texels = new byte[size * size];
        Gpu.Current.Read(AtlasTexture!, new TextureRegion(x, y, size, size, placement.PageIndex), texels);
        return texels;
    }

    protected override bool FlushPendingWork(ref FlushTransaction transaction)
    {
        var items = new Items(this);
        // Leaves the queue as it is on failure, so that the next flush offers the same keys again.
        if (!TryDeliverUploads(ref items, ref transaction)) return false;
        m_queue.Clear();
        return true;
    }

    protected override void OnAtlasStateCleared() => m_queue.Clear();
    protected override void OnEntryDropped(in GpuTilePlacement entry) => Dropped.Add(entry);
    protected override void OnTilePlaced(long key, in GpuTilePlacement entry) => Placed[key] = entry;
    protected override bool OnCompactionRelocated() => FollowsCompaction;

    readonly struct Items(WorkerAtlas atlas) : IGpuUploadItems
    {
        public int Count => atlas.m_queue.Count;

        /// <summary>
        /// Describes a tile as one region on one page. Its byte count is its area: a tile of 32
        /// takes 1024 bytes.
        /// </summary>
        public int GetRegions(int index, long slotOffset, Span<GpuUploadRegion> regions, out int bytes)
        {
            atlas.TryGetEntry(atlas.m_queue[index], out var placement);
            var size = atlas.TileSizeFromEncoded(placement.EncodedTile);
            atlas.DecodeTileXY(placement.EncodedTile, size, out var x, out var y);
            regions[0] = GpuUploadRegion.ForLayers(0, placement.PageIndex, 1, x, y, size, size, slotOffset);
            bytes = size * size;
            return 1;
        }

        public void Write(int start, int count, Memory<byte> slot)
        {
            // Running sums give each worker a range of its own, so they can write at once without
            // overlapping. Tiles of 16 and 32 give the offsets 0, 256 and 1280.
            var offsets = new int[count + 1];
            for (var i = 0; i < count; i++)
            {
                // Called only for the byte count; the region goes into a throwaway array.
                GetRegions(start + i, 0, new GpuUploadRegion[1], out var bytes);
                offsets[i + 1] = offsets[i] + bytes;
            }
            // A lambda in a struct can't capture the struct's own members or constructor
            // parameters, so the queue is copied into a local first.
            var queue = atlas.m_queue;
            WorkerPool.Execute(count, i => slot.Span[offsets[i]..offsets[i + 1]].Fill((byte)queue[start + i]));
        }

        public void Submitted(int start, int count) { }
    }
}
