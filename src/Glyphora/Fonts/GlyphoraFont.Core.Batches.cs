/*
 * Brings glyphs into an atlas in three steps: PrepareGlyphBatch picks those to draw,
 * RenderPreparedBatch extracts their outlines on one or more threads, and PackRenderedBatch hands
 * them to the atlas and enters them in GlyphLookupTable. The pooled buffers of both batch objects
 * then have to go back through Return and ReleaseRenderedBatch. Glyphs already there can be drawn
 * anew, one at a time, through ReExtract. Everything draws on CurveCache, which is made on first
 * use.
 */
namespace Halvane;

public partial class GlyphoraFont
{
    // How the font's glyphs come into the atlases: pick those that are missing, extract their outlines on several threads, hand them over.
    partial class Core
    {
        /// <summary>
        /// Fewer glyphs than this are extracted on the calling thread alone; above it, this is also
        /// the share that calls for one more worker.
        /// </summary>
        const int ParallelThreshold = 16;

        GlyphCurveCache? glyphCurveCache;

        internal struct PreparedBatch
        {
            public PooledBuffer<uint> filteredGlyphs;
            /// <summary>For each glyph how far effects reach beyond it, as <see cref="ColorGlyphField"/> has it; empty for outlines.</summary>
            public PooledBuffer<byte> fieldExtents;
            public long varHash48;
            /// <summary>Null for the font as it is.</summary>
            public int[]? ftCoords;

            public void Return()
            {
                filteredGlyphs.Return();
                fieldExtents.Return();
            }
        }

        /// <summary>
        /// Results of one render, with a slot for each glyph in the order of filteredGlyphs.
        /// Workers need no lock, because each writes only to the slots it has claimed and to its
        /// own segment buffer.
        /// </summary>
        sealed class RenderedBatch(int count, int workers)
        {
            public readonly ExtractedGlyph[] extracted = new ExtractedGlyph[count];
            /// <summary>One for each thread.</summary>
            public readonly PooledBuffer<GlyphCurveCache.Segment>[] segmentBuffers = new PooledBuffer<GlyphCurveCache.Segment>[workers];
        }

        struct ExtractedGlyph
        {
            public uint glyphIndex;
            public GlyphCurveCache.GlyphCurveData curveData;
            /// <summary>
            /// Where the outline lies: which worker's buffer, and the range within it. Many glyphs
            /// share one buffer.
            /// </summary>
            public int segmentBufferIndex, segmentOffset, segmentCount;
            public int tileSize;
            /// <summary>
            /// Set only for glyphs of pixel fonts that have an outline; 0 for the others.
            /// </summary>
            public int gridHeight, gridRim;
        }

        internal long DefaultVarHash48 => GlyphAtlas.DefaultVarHash(FontDataHash);

        /// <summary>The glyph's key in the atlases.</summary>
        internal long GlyphKey(uint glyphIndex) => GlyphAtlas.MakeKey(DefaultVarHash48, glyphIndex);

        internal virtual bool HasGlyphInAtlas(uint glyphIndex, GlyphoraRenderMode mode) =>
            GlyphAtlas.TryGetExistingInstance(mode, out var atlas) && atlas.TryGetEntry(GlyphKey(glyphIndex), out _);

        /// <summary>Null for a font that can't be opened.</summary>
        internal GlyphCurveCache? CurveCache
        {
            get
            {
                // Only a success is kept, so a font that couldn't be opened is tried again on the
                // next use.
                if (glyphCurveCache is not null) return glyphCurveCache;
                // An outline source goes before the font file: no FreeType face is opened for it.
                if (glyphOutlineSource is not null)
                    return glyphCurveCache = new(glyphOutlineSource, VariableAxes is { } axes ? Array.ConvertAll(axes, axis => (int)axis.tag) : null);
                var face = EnsureFTFace();
                if (face == 0) return null;
                glyphCurveCache = new(face, fontSource!, FaceIndex);
                if (IsPixel) glyphCurveCache.ConfigurePixelStrike(PixelGrid.StrikeIndexFor(face, pixelsPerEmField), UnitsPerPixel);
                return glyphCurveCache;
            }
        }

        /// <summary>Null when every glyph is there already, or has nothing to show.</summary>
        internal virtual PreparedBatch? PrepareGlyphBatch(
            List<uint> glyphIndices, GlyphoraRenderMode mode, long varHash48, int[]? ftCoords, FastIntDictionary<byte>? fieldRequests)
        {
            // CurveCache is touched here so that it exists before worker threads ask for it.
            if (glyphIndices.Count == 0 || CurveCache is null) return null;
            // The threads that render only read it.
            if (ftCoords is null) _ = DefaultFtCoords;

            var atlas = GlyphAtlas.GetInstance(mode);
            // 0 stands for the default variation, and the batch carries the real hash from here
            // on.
            if (varHash48 == 0) varHash48 = DefaultVarHash48;
            var batch = new PreparedBatch { varHash48 = varHash48, ftCoords = ftCoords };
            foreach (var glyph in glyphIndices)
            {
                var key = GlyphAtlas.MakeKey(varHash48, glyph);
                if (GlyphLookupTable.TryGetValue(key, out var known))
                {
                    // Known to be empty, as a space is: there is nothing to draw, and its missing
                    // tile is no reason to try again.
                    if (!(known.metrics.width > 0 && known.metrics.height > 0)) continue;
                    if (atlas.TryGetEntry(key, out var entry))
                    {
                        // The tile is there, so the glyph needs no drawing; only an entry without
                        // references is protected for the batch.
                        if (entry.RefCount == 0) atlas.ProtectForBatch(key);
                        continue;
                    }
                }
                // Reached by glyphs never seen and by known ones whose tile has left this atlas. A
                // glyph listed twice in the request is added twice.
                batch.filteredGlyphs.Add(glyph);
            }
            return batch.filteredGlyphs.count > 0 ? batch : null;
        }

        /// <summary>May run beside that of other batches.</summary>
        internal virtual object? RenderPreparedBatch(PreparedBatch batch)
        {
            if (CurveCache is not { } cache) return null;
            var count = batch.filteredGlyphs.count;
            // One worker for each full 16 glyphs and one more, but no more than the pool's threads
            // plus one: 40 glyphs give 40 / 16 + 1 = 3, 16 give 2, and 15 stay on the calling
            // thread.
            var workers = count >= ParallelThreshold && GlyphAtlas.RendersInParallel ? Math.Min(WorkerPool.ThreadCount + 1, count / ParallelThreshold + 1) : 1;
            var rendered = new RenderedBatch(count, workers);
            var next = 0;
            try
            {
                if (workers == 1) Extract(0);
                else WorkerPool.Execute(workers, Extract);
                return rendered;
            }
            catch
            {
                // The caller never receives the batch when this throws, so its buffers must go
                // back here.
                ReleaseRenderedBatch(rendered);
                throw;
            }

            // Each takes glyph after glyph: nobody waits for a thread that wakes late, and that opens no face for nothing.
            void Extract(int worker)
            {
                if (Volatile.Read(ref next) >= count) return;
                var face = cache.RentFace(batch.ftCoords ?? DefaultFtCoords);
                ref var segments = ref rendered.segmentBuffers[worker];
                try
                {
                    // Increment returns the new value, so the index claimed is one less, and no
                    // two workers get the same one. The counter may run past the count, by one for
                    // each worker that finds nothing left.
                    for (int i; (i = Interlocked.Increment(ref next) - 1) < count;)
                        rendered.extracted[i] = ExtractGlyph(cache, face, batch.filteredGlyphs[i], ref segments, worker);
                }
                finally
                {
                    // Also after a failed glyph, as the face is only rented from the cache.
                    cache.ReturnFace(face);
                }
            }
        }

        ExtractedGlyph ExtractGlyph(GlyphCurveCache cache, nint face, uint glyph, ref PooledBuffer<GlyphCurveCache.Segment> buffer, int bufferIndex)
        {
            // Taken before extraction, which appends to what earlier glyphs left in the buffer;
            // the difference in count is this glyph's share.
            var offset = buffer.count;
            var data = cache.ExtractWithFace(face, glyph, ref buffer);
            var extracted = new ExtractedGlyph
            {
                glyphIndex = glyph, curveData = data, segmentBufferIndex = bufferIndex, segmentOffset = offset, segmentCount = buffer.count - offset,
            };
            // The tile of a pixel glyph follows from its grid, so neither a glyph's own tile size
            // nor the font's offset applies. Empty glyphs take the other branch even in a pixel
            // font.
            if (IsPixel && !data.isEmpty)
                PixelGrid.Place(
                    data.bboxMaxX - data.bboxMinX, data.bboxMaxY - data.bboxMinY, UnitsPerPixel, pixelsPerEmField, out _, out extracted.gridHeight,
                    out extracted.gridRim, out extracted.tileSize);
            else
                extracted.tileSize = ApplyTileSizeOverride(
                    glyph,
                    GlyphAtlas.ClassifyTileSize(
                        buffer.Span[offset..], GlyphAtlas.ComputeAspect(data), (float)data.designHeight / UnitsPerEm, SdfDetailMultiplier));
            return extracted;
        }

        /// <summary>
        /// A glyph's own size replaces the classified one and ignores the font's TileSizeOffset;
        /// without an override, or with 0, the offset applies to the classified size.
        /// </summary>
        int ApplyTileSizeOverride(uint glyph, int tileSize) =>
            glyphOverrides?.TileSizeOf(glyph) is > 0 and var own
                ? GlyphAtlas.OffsetTileSize(own, 0)
                : GlyphAtlas.OffsetTileSize(tileSize, TileSizeOffset);

        /// <summary>How many glyphs the font didn't know before.</summary>
        internal virtual int PackRenderedBatch(object? rendered, PreparedBatch batch, GlyphoraRenderMode mode)
        {
            // Null comes from a font whose curve cache couldn't be had: nothing is packed.
            if (rendered is not RenderedBatch outlines) return 0;
            var atlas = GlyphAtlas.GetInstance(mode);
            // The sum covers the whole batch, so room is asked for once, before the first glyph
            // goes in.
            atlas.ReservePendingSegments(outlines.extracted.Sum(glyph => glyph.segmentCount));
            var added = 0;
            try
            {
                foreach (ref readonly var glyph in outlines.extracted.AsSpan())
                {
                    ref readonly var data = ref glyph.curveData;
                    var metrics = new GlyphMetrics(
                        data.bboxMaxX - data.bboxMinX, data.bboxMaxY - data.bboxMinY, data.bearingX, data.bearingY, data.advanceX);
                    atlas.EnsureGlyph(
                        batch.varHash48, glyph.glyphIndex, FontDataHash, data,
                        outlines.segmentBuffers[glyph.segmentBufferIndex].Span.Slice(glyph.segmentOffset, glyph.segmentCount), glyph.tileSize,
                        (float)data.designHeight / UnitsPerEm, GlyphAtlas.ComputeAspect(data), -1, metrics, glyph.gridHeight, glyph.gridRim);
                    // Empty glyphs are entered too, which lets the next PrepareGlyphBatch skip
                    // them. A known glyph that was drawn again for a lost tile, or a duplicate in
                    // the batch, fails TryAdd and isn't counted.
                    if (GlyphLookupTable.TryAdd(GlyphAtlas.MakeKey(batch.varHash48, glyph.glyphIndex), new(glyph.glyphIndex, metrics))) added++;
                }
            }
            catch (Exception error)
            {
                // The atlas may have been left halfway through a change, so it is told before the
                // error goes on to the caller.
                atlas.RecoverAfterFailedMutation(error);
                throw;
            }
            return added;
        }

        internal virtual void ReleaseRenderedBatch(object? rendered)
        {
            // Accepts null, so callers can pass on whatever RenderPreparedBatch gave them.
            if (rendered is not RenderedBatch outlines) return;
            foreach (ref var buffer in outlines.segmentBuffers.AsSpan()) buffer.Return();
        }

        /// <summary>Draws a glyph anew with more room around it.</summary>
        internal virtual void ReExtractForTierUpgrade(uint glyph, long varHash48, int[]? ftCoords, GlyphoraRenderMode mode, byte requiredTier) =>
            ReExtract(glyph, ftCoords, mode, (atlas, segments, glyphH, aspect) =>
            {
                // The atlas reports nothing here, so the result is a constant that the caller
                // drops.
                atlas.UpgradeGlyphTier(GlyphAtlas.MakeKey(varHash48, glyph), segments, glyphH, aspect, requiredTier);
                return true;
            });

        /// <summary>Draws a glyph anew in a larger tile. False when it has one already.</summary>
        internal virtual bool ReExtractForTileSizeUpgrade(uint glyph, long varHash48, int[]? ftCoords, GlyphoraRenderMode mode, int tileSizeBoost) =>
            ReExtract(glyph, ftCoords, mode, (atlas, segments, glyphH, aspect) =>
                atlas.UpgradeGlyphTileSize(
                    GlyphAtlas.MakeKey(varHash48, glyph), segments, glyphH, aspect,
                    GlyphAtlas.OffsetTileSize(GlyphAtlas.ClassifyTileSize(segments, aspect, glyphH, 1), tileSizeBoost)));

        /// <summary>
        /// The segments lie in a pooled buffer that goes back after the call, so an upgrade must
        /// not hold on to them.
        /// </summary>
        delegate bool Upgrade(GlyphAtlas atlas, ReadOnlySpan<GlyphCurveCache.Segment> segments, float glyphH, float aspect);

        /// <summary>
        /// Extracts one glyph on the calling thread and lets the upgrade put it in the atlas. Pixel
        /// fonts are left out, and they get false, as does a font that can't be opened. Without
        /// coordinates the font's default position is used.
        /// </summary>
        bool ReExtract(uint glyph, int[]? ftCoords, GlyphoraRenderMode mode, Upgrade upgrade)
        {
            if (IsPixel || CurveCache is not { } cache) return false;
            var atlas = GlyphAtlas.GetInstance(mode);
            var segments = default(PooledBuffer<GlyphCurveCache.Segment>);
            var face = cache.RentFace(ftCoords ?? DefaultFtCoords);
            try
            {
                var data = cache.ExtractWithFace(face, glyph, ref segments);
                try
                {
                    return upgrade(atlas, segments.Span, (float)data.designHeight / UnitsPerEm, GlyphAtlas.ComputeAspect(data));
                }
                catch (Exception error)
                {
                    // Only a failure in the upgrade gets here; one in the extraction hasn't
                    // touched the atlas and needs no recovery.
                    atlas.RecoverAfterFailedMutation(error);
                    throw;
                }
            }
            finally
            {
                segments.Return();
                cache.ReturnFace(face);
            }
        }
    }
}
