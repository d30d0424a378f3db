/*
 * Turns the alpha of colour pictures into entries of the distance field atlas. While a batch is
 * packed, EnsureField uses the picture at hand; the two ReExtract methods render the glyph anew
 * through TryRenderSilhouette and let UpgradeField replace the entry's content. Alpha arrays are
 * rented, and EnsureField and UpgradeField return those they work with.
 */
namespace Halvane;

// Silhouettes of colour glyphs, kept among the distance fields so that outlines, glows and shadows work on them too.
partial class ColorFontCore
{
    /// <summary>
    /// False sends the glyph through rendering again in PrepareGlyphBatch. It is also false while
    /// there is no field atlas yet, which this check doesn't create, or while the glyph's metrics
    /// are unknown.
    /// </summary>
    private protected bool HasSufficientField(uint glyph, byte extent)
    {
        if (!GlyphAtlas.TryGetExistingInstance(GlyphoraRenderMode.SDF, out var atlas) || !GlyphLookupTable.TryGetValue(GlyphKey(glyph), out var known))
            return false;
        var key = GlyphAtlas.MakeKey(GlyphAtlas.FieldVarHash48(FontDataHash), glyph);
        // In ems. The tier depends on both the extent and this height, so a height near zero is
        // turned away before TierFor is asked.
        var height = known.metrics.height / UnitsPerEm;
        if (!atlas.TryGetEntry(key, out var entry) || !entry.HasTile || height < 1e-6f || entry.padTier < ColorGlyphField.TierFor(extent, height)) return false;
        if (entry.RefCount == 0) atlas.ProtectForBatch(key);
        return true;
    }

    void EnsureField(uint glyph, in RenderedGlyphData picture, in GlyphMetrics metrics, byte extent)
    {
        // Written as a negation so that NaN is refused along with zero; the aspect below divides
        // by the height.
        if (!(metrics.width > 0 && metrics.height > 0)) return;
        var glyphH = metrics.height / UnitsPerEm;
        var alpha = ExtractAlpha(picture);
        try
        {
            // Height and aspect come from the metrics, not from the pixel size, which FitForAtlas
            // may have rounded.
            GlyphAtlas.GetInstance(GlyphoraRenderMode.SDF).EnsureFieldGlyph(
                GlyphAtlas.FieldVarHash48(FontDataHash), glyph, FontDataHash, alpha, picture.width, picture.height, glyphH,
                metrics.width / metrics.height, ColorGlyphField.TierFor(extent, glyphH), metrics);
        }
        finally
        {
            ArrayPool<byte>.Return(alpha);
        }
    }

    /// <summary>In an array from the pool.</summary>
    static byte[] ExtractAlpha(in RenderedGlyphData picture)
    {
        var count = picture.width * picture.height;
        var alpha = ArrayPool<byte>.Rent(count);
        // Alpha is the fourth byte in both RGBA and BGRA, so the picture's order needn't be
        // checked.
        for (var i = 0; i < count; i++) alpha[i] = picture.rgbaPixels![i * 4 + 3];
        return alpha;
    }

    /// <summary>The alpha comes from the pool.</summary>
    internal bool TryRenderSilhouette(uint glyph, out byte[] alpha, out int width, out int height, out float glyphH, out float aspect)
    {
        (alpha, width, height, glyphH, aspect) = ([], 0, 0, 0, 0);
        // This can be called without a PrepareGlyphBatch before it, so the pool may not exist yet.
        EnsureRendererPool();
        var batch = new PreparedBatch { varHash48 = DefaultVarHash48 };
        batch.filteredGlyphs.Add(glyph);
        object? rendered = null;
        try
        {
            rendered = RenderPreparedBatch(batch);
            if (rendered is not RenderedGlyphData[] pictures || !pictures[0].HasPixels) return false;
            ref var picture = ref pictures[0];
            // As in PackGlyph, measured before the picture is shrunk.
            var metrics = ComputeGlyphMetrics(glyph, MetricsInput(picture));
            FitForAtlas(ref picture);
            if (!(metrics.width > 0 && metrics.height > 0)) return false;
            (alpha, width, height) = (ExtractAlpha(picture), picture.width, picture.height);
            (glyphH, aspect) = (metrics.height / UnitsPerEm, metrics.width / metrics.height);
            return true;
        }
        finally
        {
            // Runs on every way out. The alpha is a copy and outlives the picture's pixels.
            ReleaseRenderedBatch(rendered);
            batch.Return();
        }
    }

    /// <summary>
    /// The key uses the caller's hash, so it finds the entry that asked for the upgrade. If
    /// rendering fails, that entry stays as it is.
    /// </summary>
    internal override void ReExtractForTierUpgrade(uint glyph, long varHash48, int[]? ftCoords, GlyphoraRenderMode mode, byte requiredTier)
    {
        if (!TryRenderSilhouette(glyph, out var alpha, out var width, out var height, out var glyphH, out var aspect)) return;
        var key = GlyphAtlas.MakeKey(varHash48, glyph);
        UpgradeField(mode, alpha, atlas => atlas.UpgradeFieldTier(key, alpha, width, height, glyphH, aspect, requiredTier));
    }

    internal override bool ReExtractForTileSizeUpgrade(uint glyph, long varHash48, int[]? ftCoords, GlyphoraRenderMode mode, int tileSizeBoost)
    {
        if (!TryRenderSilhouette(glyph, out var alpha, out var width, out var height, out var glyphH, out var aspect)) return false;
        var key = GlyphAtlas.MakeKey(varHash48, glyph);
        // The boost counts from the class that the new picture's size falls into, not from the
        // entry's present tile.
        var target = GlyphAtlas.OffsetTileSize(GlyphAtlas.ClassifyFieldTileSize(width, height), tileSizeBoost);
        var grown = false;
        // The lambda passes the atlas's answer out through the captured variable.
        UpgradeField(mode, alpha, atlas => grown = atlas.UpgradeFieldTileSize(key, alpha, width, height, glyphH, aspect, target));
        return grown;
    }

    /// <summary>
    /// Takes over the alpha and returns it to the pool whether or not the upgrade succeeds, so
    /// callers must not touch it afterwards. A failure lets the atlas recover first and then
    /// reaches the caller.
    /// </summary>
    static void UpgradeField(GlyphoraRenderMode mode, byte[] alpha, Action<GlyphAtlas> upgrade)
    {
        var atlas = GlyphAtlas.GetInstance(mode);
        try
        {
            upgrade(atlas);
        }
        catch (Exception error)
        {
            atlas.RecoverAfterFailedMutation(error);
            throw;
        }
        finally
        {
            ArrayPool<byte>.Return(alpha);
        }
    }
}
