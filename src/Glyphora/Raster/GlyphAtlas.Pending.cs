/*
 * Collects glyph drawings until a flush and keeps the transform rows of their tiles up to date.
 * Queueing copies outlines and alpha into two shared buffers, and each task holds offsets into
 * them, so the caller's spans needn't outlive the call. A waiting glyph also carries a copy of its
 * entry's place, which moves must keep in step. FlushPendingWork drops those whose place no longer
 * matches, turns the rest into tasks and delivers them through GlyphUploads, which draws with a
 * DistanceFieldJob. List and buffers are emptied together, after a successful delivery or when the
 * atlas is cleared.
 */
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane;

// Glyphs that wait to be drawn into their tiles.
partial class GlyphAtlas
{
    struct PendingGlyph
    {
        public long key;
        /// <summary>
        /// The entry's place when queued or last redirected. The flush compares it with the entry
        /// and drops the drawing if they differ.
        /// </summary>
        public int pageIndex, encodedTile;
        /// <summary>How to draw it; where is filled in when it is drawn.</summary>
        public SdfCore.GlyphTask task;
    }

    readonly List<PendingGlyph> pending = [];
    /// <summary>
    /// Only appended to while glyphs wait, as their tasks refer to it by offset. Data of dropped
    /// glyphs stays until ClearPending.
    /// </summary>
    PooledBuffer<GlyphCurveCache.Segment> pendingSegments;
    PooledBuffer<byte> pendingAlpha;

    protected override bool HasConsumerPendingWork => pending.Count > 0;

    /// <summary>
    /// Grows the buffer once ahead of many glyphs instead of step by step.
    /// </summary>
    public void ReservePendingSegments(int additionalCount) => pendingSegments.EnsureCapacity(pendingSegments.count + additionalCount);

    void QueueSegmentRaster(long key, in GlyphEntry entry, ReadOnlySpan<GlyphCurveCache.Segment> segments, float glyphH, float aspect) =>
        Queue(key, entry, glyphH, aspect, new() { segmentOffset = Append(ref pendingSegments, segments), segmentCount = segments.Length });

    /// <summary>
    /// Expects at least width times height bytes, which callers check with HasPixels; anything
    /// beyond is left out.
    /// </summary>
    void QueueAlphaRaster(long key, in GlyphEntry entry, ReadOnlySpan<byte> alpha, int width, int height, float glyphH, float aspect) =>
        Queue(key, entry, glyphH, aspect, new() { alphaOffset = Append(ref pendingAlpha, alpha[..(width * height)]), alphaWidth = width, alphaHeight = height });

    void Queue(long key, in GlyphEntry entry, float glyphH, float aspect, SdfCore.GlyphTask task)
    {
        (task.glyphH, task.aspect, task.padNorm, task.gridHeight, task.gridRim) = (glyphH, aspect, entry.padNorm, entry.gridHeight, entry.gridRim);
        pending.Add(new() { key = key, pageIndex = entry.PageIndex, encodedTile = entry.EncodedTile, task = task });
    }

    /// <summary>
    /// Returns where the items begin: with 10 held, adding 4 returns 10 and leaves 14. The array is
    /// read only after EnsureCapacity, as growing can replace it.
    /// </summary>
    static int Append<T>(ref PooledBuffer<T> buffer, ReadOnlySpan<T> items)
    {
        var offset = buffer.count;
        buffer.EnsureCapacity(offset + items.Length);
        items.CopyTo(buffer.data.AsSpan(offset));
        buffer.count += items.Length;
        return offset;
    }

    /// <summary>The last one queued of a glyph; a default reference when there is none.</summary>
    ref PendingGlyph FindPending(long key)
    {
        // The reference points into the list's own storage, so nothing may be added or removed
        // while it's in use.
        var glyphs = CollectionsMarshal.AsSpan(pending);
        // A glyph can be queued twice, for instance after a tier upgrade; searching from the end
        // finds the drawing with the newest padding.
        for (var i = glyphs.Length - 1; i >= 0; i--)
            if (glyphs[i].key == key) return ref glyphs[i];
        return ref System.Runtime.CompilerServices.Unsafe.NullRef<PendingGlyph>();
    }

    /// <summary>
    /// False means that nothing waits for this glyph, so the caller has to queue it anew.
    /// </summary>
    bool TryRetargetPending(long key, in GlyphEntry entry)
    {
        ref var waiting = ref FindPending(key);
        if (System.Runtime.CompilerServices.Unsafe.IsNullRef(ref waiting)) return false;
        (waiting.pageIndex, waiting.encodedTile) = (entry.PageIndex, entry.EncodedTile);
        return true;
    }

    /// <summary>Gives a glyph more room that isn't drawn yet. False when it must be drawn again instead.</summary>
    public bool TryUpgradePendingTier(long key, byte tier)
    {
        if (!TryGetEntry(key, out var entry)) return false;
        if (entry.padTier >= tier) return true;
        ref var waiting = ref FindPending(key);
        if (System.Runtime.CompilerServices.Unsafe.IsNullRef(ref waiting)) return false;
        // Task and entry must get the same padding: the task decides how the glyph is drawn, the
        // entry what its transform row says. The tile itself stays.
        waiting.task.padNorm = entry.padNorm = PadTierToNorm(tier, waiting.task.glyphH);
        entry.padTier = tier;
        UpdateEntry(key, entry);
        return true;
    }

    protected override void OnAtlasStateCleared() => ClearPending();

    void ClearPending()
    {
        pending.Clear();
        pendingSegments.count = pendingAlpha.count = 0;
    }

    /// <summary>
    /// Compaction moves tiles, so the copied places are taken from the entries again. A glyph whose
    /// entry is gone keeps its old place and falls out at the next flush.
    /// </summary>
    protected override bool OnCompactionRelocated()
    {
        foreach (ref var waiting in CollectionsMarshal.AsSpan(pending))
            if (TryGetEntry(waiting.key, out var entry)) (waiting.pageIndex, waiting.encodedTile) = (entry.PageIndex, entry.EncodedTile);
        return GlyphTransformTable.Flush();
    }

    /// <summary>
    /// Looks each entry up, so it has to run while the entries to be removed are still there.
    /// </summary>
    protected override void OnRemoveSweep(Predicate<GlyphEntry> match) =>
        pending.RemoveAll(waiting => TryGetEntry(waiting.key, out var entry) && match(entry));

    protected override void OnEntryDropped(in GlyphEntry entry) => GlyphTransformTable.Free(entry.handle);

    protected override void OnTilePlaced(long key, in GlyphEntry entry) => WriteTransformRow(entry);

    /// <summary>Draws what waits straight into the memory from which the graphics card takes it. After a failure everything waits on.</summary>
    protected override bool FlushPendingWork(ref FlushTransaction transaction)
    {
        // After a refused upload glyphs may have gone, or moved: what was their tile can be another's by now.
        pending.RemoveAll(waiting => !TryGetEntry(waiting.key, out var entry) || (entry.PageIndex, entry.EncodedTile) != (waiting.pageIndex, waiting.encodedTile));
        // Built after the removal, so that tasks[i] and pending[i] are the same glyph; Submitted
        // depends on that.
        var tasks = new SdfCore.GlyphTask[pending.Count];
        for (var i = 0; i < tasks.Length; i++)
        {
            var waiting = pending[i];
            // A copy of the struct: the place goes into the task only, and a later attempt works
            // it out afresh.
            tasks[i] = waiting.task;
            tasks[i].pageIndex = waiting.pageIndex;
            tasks[i].tileSize = TileSizeFromEncoded(waiting.encodedTile);
            DecodeTileXY(waiting.encodedTile, tasks[i].tileSize, out tasks[i].tileX, out tasks[i].tileY);
        }
        var uploads = new GlyphUploads(this, tasks);
        if (!TryDeliverUploads(ref uploads, ref transaction)) return false;
        // Not earlier, because GlyphUploads reads the list and both buffers during the delivery.
        ClearPending();
        return true;
    }

    void WriteTransformRow(in GlyphEntry entry)
    {
        if (entry.handle < 0 || !entry.HasTile) return;
        var tileSize = TileSizeFromEncoded(entry.EncodedTile);
        DecodeTileXY(entry.EncodedTile, tileSize, out var x, out var y);
        // A glyph without height counts as square, which avoids dividing by zero.
        var aspect = entry.metrics.height > 1e-6f ? entry.metrics.width / entry.metrics.height : 1;
        var tile = SdfCore.TileTransform(tileSize, aspect, entry.padNorm, entry.gridHeight, entry.gridRim);
        var texel = InversePageSize;
        // Turns texels into shares of the page. On a page of 1024, a tile at x = 128 whose scaled
        // offset is 4 gives 132 / 1024, about 0.129.
        GlyphTransformTable.Set(
            entry.handle, tile.Scale * texel, (x + tile.Scale * tile.OffsetX) * texel, (y + tile.Scale * tile.OffsetY) * texel, entry.PageIndex);
    }

    /// <summary>The tiles of one flush.</summary>
    readonly struct GlyphUploads(GlyphAtlas atlas, SdfCore.GlyphTask[] tasks) : IGpuUploadItems
    {
        readonly int texelBytes = atlas.Format.BytesPerTexel();

        public int Count => tasks.Length;

        /// <summary>
        /// Both the regions and the drawing pointers are spaced by this; a tile of 64 with 4 bytes
        /// a texel takes 16384.
        /// </summary>
        int TileBytes(int index) => tasks[index].tileSize * tasks[index].tileSize * texelBytes;

        public int GetRegions(int index, long slotOffset, Span<GpuUploadRegion> regions, out int bytes)
        {
            ref readonly var task = ref tasks[index];
            bytes = TileBytes(index);
            regions[0] = GpuUploadRegion.ForLayers(
                0, task.pageIndex, 1, task.tileX, task.tileY, task.tileSize, task.tileSize, slotOffset, task.tileSize * texelBytes, bytes);
            return 1;
        }

        public unsafe void Write(int start, int count, Memory<byte> slot)
        {
            // The memory stays put only until this method returns, so all drawing has to be
            // finished by then.
            using var pin = slot.Pin();
            var pointers = new nint[count];
            var next = (nint)pin.Pointer;
            for (var i = 0; i < count; i++)
            {
                // Tiles lie back to back in task order, without gaps.
                pointers[i] = next;
                next += TileBytes(start + i);
            }

            var use8Bit = atlas.Format is TextureFormat.R8 or TextureFormat.Rgba8;
            // The whole buffer, although only some tasks are passed on: their offsets count from
            // its beginning.
            var segments = new ReadOnlyMemory<GlyphCurveCache.Segment>(atlas.pendingSegments.data, 0, atlas.pendingSegments.count);
            DistanceFieldJob job = atlas.mode == GlyphoraRenderMode.MSDF
                ? new MsdfJob { segments = segments, tasks = tasks.AsMemory(start, count), taskPointers = pointers, use8Bit = use8Bit }
                : new SdfJob
                {
                    segments = segments, tasks = tasks.AsMemory(start, count), taskPointers = pointers, use8Bit = use8Bit,
                    alpha = new(atlas.pendingAlpha.data, 0, atlas.pendingAlpha.count),
                };
            // More runs than tasks would be pointless, as the extra ones would find the job's
            // counter used up.
            if (RendersInParallel) WorkerPool.Execute(Math.Min(count, WorkerPool.ThreadCount + 1), _ => job.Execute());
            else job.Execute();
        }

        /// <summary>
        /// Writes the rows again from the current entries, which brings in padding that
        /// TryUpgradePendingTier raised while the glyph waited. The indices fit only while the
        /// pending list is unchanged since the tasks were built.
        /// </summary>
        public void Submitted(int start, int count)
        {
            for (var i = start; i < start + count; i++)
                if (atlas.TryGetEntry(atlas.pending[i].key, out var entry)) atlas.WriteTransformRow(entry);
        }
    }
}
