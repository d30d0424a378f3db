/*
 * Puts glyphs into the atlas and later gives them more padding or a larger tile. For outlines and
 * silhouettes, Insert reserves a tile and a transform handle, and the drawing is then queued;
 * colour glyphs bring finished pixels and go through EnsureTilePixels. Upgrades first move the
 * entry with Relocate and then queue it again or redirect the drawing that still waits. The place
 * must be settled before queueing, because the queue copies tile and padding from the entry.
 */
namespace Halvane;

// Adding glyphs, and giving them more room or a larger tile.
partial class GlyphAtlas
{
    void RequireFieldHost()
    {
        if (this != sdfInstance) throw new InvalidOperationException("Silhouette fields are hosted by the SDF glyph atlas only.");
    }

    /// <summary>A glyph that is there already stays as it is.</summary>
    /// <param name="rimNorm">Room around the glyph, in its heights; negative for what text needs.</param>
    public GlyphEntry EnsureGlyph(
        long varHash48, uint glyphIndex, int baseFontHash, in GlyphCurveCache.GlyphCurveData curveData, ReadOnlySpan<GlyphCurveCache.Segment> segments,
        int tileSize, float glyphH, float aspect, float rimNorm, in GlyphMetrics glyphMetrics, int gridHeight, int gridRim)
    {
        var key = MakeKey(varHash48, glyphIndex);
        if (TryGetEntry(key, out var entry)) return entry;
        // Nothing is inserted for a glyph without an outline, so it takes neither tile nor handle.
        if (curveData.isEmpty || segments.IsEmpty) return GlyphEntry.Empty;

        // A grid decides first: a rim of 2 on a height of 16 pads 0.125. Next comes the rim asked
        // for, and last the padding of tier 0.
        var padNorm = gridHeight > 0 ? (float)gridRim / gridHeight : rimNorm >= 0 ? rimNorm : PadTierToNorm(0, glyphH);
        // Grid glyphs and those with a given rim start at the highest tier, so that tier upgrades
        // return early and leave their padding alone.
        entry = new()
        {
            baseFontHash = baseFontHash, padTier = gridHeight > 0 || rimNorm >= 0 ? PadTierMax : (byte)0, metrics = glyphMetrics, padNorm = padNorm,
            gridHeight = (ushort)gridHeight, gridRim = (byte)gridRim,
        };
        Insert(key, tileSize, ref entry);
        QueueSegmentRaster(key, entry, segments, glyphH, aspect);
        return entry;
    }

    /// <summary>The silhouette of a colour glyph, for effects around it.</summary>
    public GlyphEntry EnsureFieldGlyph(
        long fieldVarHash48, uint glyphIndex, int baseFontHash, ReadOnlySpan<byte> alpha, int width, int height, float glyphH, float aspect, byte tier,
        in GlyphMetrics glyphMetrics)
    {
        RequireFieldHost();
        var key = MakeKey(fieldVarHash48, glyphIndex);
        if (TryGetEntry(key, out var entry))
        {
            if (entry.padTier < tier)
            {
                // The upgrade changes the stored entry, not this copy, so it's read again. It also
                // protects the glyph for the batch, which the other branch has to do itself.
                UpgradeFieldTier(key, alpha, width, height, glyphH, aspect, tier);
                TryGetEntry(key, out entry);
            }
            else if (entry.RefCount == 0) ProtectForBatch(key);
            return entry;
        }
        if (!HasPixels(alpha, width, height) || glyphH < 1e-6f) return GlyphEntry.Empty;

        entry = new() { baseFontHash = baseFontHash, padTier = tier, metrics = glyphMetrics, padNorm = PadTierToNorm(tier, glyphH) };
        Insert(key, ClassifyFieldTileSize(width, height), ref entry);
        QueueAlphaRaster(key, entry, alpha, width, height, glyphH, aspect);
        return entry;
    }

    /// <summary>
    /// Fills in the place and handle before storing the entry. It goes by reference because the
    /// caller queues the drawing from the same copy.
    /// </summary>
    void Insert(long key, int tileSize, ref GlyphEntry entry)
    {
        var tile = AllocateTile(tileSize);
        (entry.PageIndex, entry.EncodedTile, entry.handle) = (tile.PageIndex, tile.EncodedTile, GlyphTransformTable.Allocate());
        InsertEntry(key, entry);
        ProtectForBatch(key);
    }

    /// <summary>
    /// Multiplies as long: 50000 by 50000 would overflow an int. Once this holds, the product fits
    /// an int, which QueueAlphaRaster relies on when it slices.
    /// </summary>
    static bool HasPixels(ReadOnlySpan<byte> alpha, int width, int height) => width > 0 && height > 0 && alpha.Length >= (long)width * height;

    /// <summary>Takes over the pixels, which come from the pool.</summary>
    public GlyphEntry EnsureColorGlyph(
        long varHash48, uint glyphIndex, int baseFontHash, byte[]? pixels, int w, int h, bool isBGRA, in GlyphMetrics glyphMetrics)
    {
        // The handle of -1 marks an entry without a transform row; WriteTransformRow skips it.
        var template = GlyphEntry.Empty with
        {
            baseFontHash = baseFontHash, metrics = glyphMetrics, pixelWidth = Math.Min(w, MaxContentSize), pixelHeight = Math.Min(h, MaxContentSize), handle = -1,
        };
        return EnsureTilePixels(MakeKey(varHash48, glyphIndex), template, pixels, w, h, isBGRA);
    }

    /// <summary>
    /// An older drawing of the glyph may still wait. It isn't removed here; the flush drops it if
    /// its tile is no longer the entry's.
    /// </summary>
    public void UpgradeGlyphTier(long key, ReadOnlySpan<GlyphCurveCache.Segment> segments, float glyphH, float aspect, byte tier)
    {
        if (!TryGetEntry(key, out var entry) || entry.padTier >= tier) return;
        RaiseTier(key, ref entry, tier, glyphH);
        QueueSegmentRaster(key, entry, segments, glyphH, aspect);
    }

    public void UpgradeFieldTier(long key, ReadOnlySpan<byte> alpha, int width, int height, float glyphH, float aspect, byte tier)
    {
        RequireFieldHost();
        if (!HasPixels(alpha, width, height) || !TryGetEntry(key, out var entry) || entry.padTier >= tier) return;
        RaiseTier(key, ref entry, tier, glyphH);
        QueueAlphaRaster(key, entry, alpha, width, height, glyphH, aspect);
    }

    /// <summary>
    /// The tile keeps its size class, so more padding leaves less of it to the glyph. Callers have
    /// checked that the tier really rises.
    /// </summary>
    void RaiseTier(long key, ref GlyphEntry entry, byte tier, float glyphH)
    {
        (entry.padTier, entry.padNorm) = (tier, PadTierToNorm(tier, glyphH));
        Relocate(key, TileSizeFromEncoded(entry.EncodedTile), ref entry);
    }

    /// <summary>
    /// The move changes only the caller's copy of the entry, so UpdateEntry has to store it
    /// afterwards, together with any tier and padding that RaiseTier set.
    /// </summary>
    void Relocate(long key, int tileSize, ref GlyphEntry entry)
    {
        RelocateEntry(key, tileSize, ref entry);
        UpdateEntry(key, entry);
        ProtectForBatch(key);
    }

    /// <summary>False when the tile is as large already.</summary>
    public bool UpgradeGlyphTileSize(long key, ReadOnlySpan<GlyphCurveCache.Segment> segments, float glyphH, float aspect, int targetTileSize)
    {
        if (!TryEnlarge(key, targetTileSize, out var entry)) return false;
        // A drawing that still waits only needs the new tile, since its size is worked out at the
        // flush. One already drawn must be queued again.
        if (!TryRetargetPending(key, entry)) QueueSegmentRaster(key, entry, segments, glyphH, aspect);
        return true;
    }

    public bool UpgradeFieldTileSize(
        long key, ReadOnlySpan<byte> alpha, int width, int height, float glyphH, float aspect, int targetTileSize)
    {
        RequireFieldHost();
        // The pixels are checked first, so that no entry moves to a tile that couldn't be drawn.
        if (!HasPixels(alpha, width, height) || !TryEnlarge(key, targetTileSize, out var entry)) return false;
        if (!TryRetargetPending(key, entry)) QueueAlphaRaster(key, entry, alpha, width, height, glyphH, aspect);
        return true;
    }

    bool TryEnlarge(long key, int tileSize, out GlyphEntry entry)
    {
        // Grid glyphs keep their tile size, and tiles never shrink here: a 128 tile asked to
        // become 64 or 128 stays.
        if (!TryGetEntry(key, out entry) || entry.gridHeight != 0 || GetSizeClassFromEncoded(entry.EncodedTile) >= SizeClassIndex(tileSize)) return false;
        Relocate(key, tileSize, ref entry);
        return true;
    }
}
