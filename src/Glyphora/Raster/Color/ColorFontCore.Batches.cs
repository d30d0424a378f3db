/*
 * Takes the glyphs of a colour font from request to atlas in three steps. PrepareGlyphBatch drops
 * those that are already there, RenderPreparedBatch rasterizes the rest through the font backend
 * or the renderer pool, and PackRenderedBatch measures each picture, derives a distance field if
 * one is wanted and hands the pixels to the colour atlas. The steps share an index: picture i
 * belongs to filteredGlyphs[i] and fieldExtents[i]. ReleaseRenderedBatch gives back the pixels
 * that no atlas took over.
 */
namespace Halvane;

// A colour font is drawn with one variation only: that of the font as it is.
partial class ColorFontCore
{
    /// <summary>
    /// Smaller batches are rendered one by one on the calling thread.
    /// </summary>
    const int ParallelThreshold = 16;

    /// <summary>Made by the first glyph of the first colour font, so on the main thread.</summary>
    GlyphAtlas ColorAtlas => GlyphAtlas.CreateColorInstance(colorPixelSize);

    /// <summary>
    /// Asks only an atlas that exists already, unlike ColorAtlas, which goes through the creating
    /// call. The mode plays no part.
    /// </summary>
    internal override bool HasGlyphInAtlas(uint glyphIndex, GlyphoraRenderMode mode) =>
        GlyphAtlas.Color is { } atlas && atlas.TryGetEntry(GlyphKey(glyphIndex), out _);

    /// <summary>
    /// Returns null when nothing is left to render. The variation arguments are ignored in favour
    /// of DefaultVarHash48.
    /// </summary>
    internal override PreparedBatch? PrepareGlyphBatch(
        List<uint> glyphIndices, GlyphoraRenderMode mode, long varHash48, int[]? ftCoords, FastIntDictionary<byte>? fieldRequests)
    {
        var atlas = ColorAtlas;
        var batch = new PreparedBatch { varHash48 = DefaultVarHash48 };
        foreach (var glyph in glyphIndices)
        {
            // Stays 0 when no field is asked for or the present one suffices.
            byte extent = 0;
            if (fieldRequests is not null && fieldRequests.TryGetValue((int)glyph, out var wanted) && !HasSufficientField(glyph, wanted)) extent = wanted;
            var key = GlyphKey(glyph);
            if (GlyphLookupTable.ContainsKey(key) && atlas.TryGetEntry(key, out var entry))
            {
                // Nothing refers to this entry, so it is protected while the batch claims room for
                // others.
                if (entry.RefCount == 0) atlas.ProtectForBatch(key);
                // A glyph with a tile but without a sufficient field is rendered again, because
                // the field is made from its pixels.
                if (extent == 0) continue;
            }
            batch.filteredGlyphs.Add(glyph);
            batch.fieldExtents.Add(extent);
        }
        if (batch.filteredGlyphs.count == 0) return null;
        EnsureRendererPool();
        return batch;
    }

    void EnsureRendererPool()
    {
        // Made once, and only when the font's data is loaded. Otherwise the pool stays null and
        // RenderPreparedBatch, lacking a backend too, returns empty pictures.
        if (rendererPool is null && RasterizesViaPools && fontLoaded && HasFontData)
            rendererPool = new(Source!, loadedFaceIndex, colorPixelSize, canRenderCOLRv1);
    }

    internal override object? RenderPreparedBatch(PreparedBatch batch)
    {
        var glyphs = batch.filteredGlyphs.Span;
        if (FontBackend is not null) return RenderWithBackend(glyphs);
        return rendererPool is { } pool
            ? pool.RenderGlyphsBatch(glyphs, ColorAtlas.MaxContentSize, GlyphAtlas.RendersInParallel)
            : new RenderedGlyphData[glyphs.Length];
    }

    RenderedGlyphData[] RenderWithBackend(ReadOnlySpan<uint> glyphs)
    {
        var backend = FontBackend as IColorGlyphBackend ?? throw new InvalidOperationException("The font backend cannot rasterize color glyphs.");
        // A span can't be captured by the local function that the workers run, hence the copy.
        // Each call writes only its own slot of the results, so they need no lock.
        var wanted = glyphs.ToArray();
        var results = new RenderedGlyphData[wanted.Length];
        try
        {
            if (GlyphAtlas.RendersInParallel && wanted.Length >= ParallelThreshold) WorkerPool.Execute(wanted.Length, Render);
            else
                for (var i = 0; i < wanted.Length; i++) Render(i);
            return results;
        }
        catch
        {
            // Pictures finished before the failure hold rented pixels, which the caller would
            // never see.
            RenderedGlyphData.Release(results);
            throw;
        }

        void Render(int i) => backend.TryRenderGlyph(wanted[i], colorPixelSize, out results[i]);
    }

    internal override int PackRenderedBatch(object? rendered, PreparedBatch batch, GlyphoraRenderMode mode)
    {
        // Returns how many glyphs were packed; a result of another type counts as none.
        if (rendered is not RenderedGlyphData[] pictures) return 0;
        var atlas = ColorAtlas;
        var added = 0;
        try
        {
            // A batch may carry fewer extents than glyphs; a missing one counts as 0, no field.
            for (var i = 0; i < pictures.Length; i++)
                if (PackGlyph(atlas, batch.filteredGlyphs[i], ref pictures[i], batch.fieldExtents.count > i ? batch.fieldExtents[i] : (byte)0)) added++;
            return added;
        }
        catch (Exception error)
        {
            atlas.RecoverAfterFailedMutation(error);
            throw;
        }
    }

    bool PackGlyph(GlyphAtlas atlas, uint glyph, ref RenderedGlyphData picture, byte fieldExtent)
    {
        if (!picture.HasPixels) return false;
        // The order matters: metrics need the size before FitForAtlas shrinks the picture, and the
        // field needs the pixels before the atlas takes them.
        var metrics = ComputeGlyphMetrics(glyph, MetricsInput(picture));
        FitForAtlas(ref picture);
        if (fieldExtent != 0) EnsureField(glyph, picture, metrics, fieldExtent);
        // The pixels then stay with the picture until ReleaseRenderedBatch.
        if (!KeepsColorTile) return true;

        // The atlas takes the pixels over.
        var pixels = picture.rgbaPixels;
        // Cleared before the call, so that a later release doesn't return the same array to the
        // pool twice.
        picture.rgbaPixels = null;
        var entry = atlas.EnsureColorGlyph(
            DefaultVarHash48, glyph, FontDataHash, pixels, picture.width, picture.height, picture.isBGRA, metrics);
        // Only a glyph that got a tile becomes known to the lookup table.
        if (entry.HasTile) GlyphLookupTable[GlyphKey(glyph)] = new(glyph, entry.metrics);
        return entry.HasTile;
    }

    internal override void ReleaseRenderedBatch(object? rendered)
    {
        if (rendered is RenderedGlyphData[] pictures) RenderedGlyphData.Release(pictures);
    }

    /// <summary>What the picture would measure at full size.</summary>
    static RenderedGlyphData MetricsInput(in RenderedGlyphData picture)
    {
        // Works on a copy, so the picture keeps its real size for packing.
        var input = picture;
        if (input.advanceX <= 0) input.advanceX = input.width;
        if (!input.renderedByCOLRv1) return input;
        input.advanceX /= input.renderScale;
        // At a scale of 0.5 a width of 100 becomes 200 again. The bearings need no such step, as
        // TryRenderGlyph stores them unscaled.
        if (input.renderScale < 1)
        {
            input.width = (int)MathF.Ceiling(input.width / input.renderScale);
            input.height = (int)MathF.Ceiling(input.height / input.renderScale);
        }
        return input;
    }

    /// <summary>In font units; negative when only the picture tells.</summary>
    int GetFontAdvance(uint glyph) => FontBackend?.GetGlyphAdvance(glyph) ?? -1;

    /// <summary>From texels to font units.</summary>
    protected virtual GlyphMetrics ComputeGlyphMetrics(uint glyph, in RenderedGlyphData input)
    {
        var fontAdvance = GetFontAdvance(glyph);
        float scale;
        float? bearingY = null;
        if (input.renderedByCOLRv1) scale = (float)upem / ColorAtlas.MaxContentSize;
        else if (isSbix)
        {
            var side = Math.Max(input.width, input.height);
            // The longer side spans one em: at 1000 units per em, 160 pixels give 6.25 units each.
            // An empty image falls back to colorPixelSize, which avoids dividing by zero.
            scale = (float)upem / (side < 1 ? colorPixelSize : side);
            // An image without a place of its own stands in the middle of the line.
            var (ascent, descent) = (FaceInfo.ascentLine, FaceInfo.descentLine);
            // With ascent 800, descent -200 and an image 600 high, the top goes to 800 - (1000 -
            // 600) / 2 = 600, leaving 200 above and below.
            if (input.bearingY >= input.height) bearingY = ascent - (ascent - descent - scale * input.height) / 2;
        }
        else if (isBitmapColor && fontAdvance > 0 && input.width > 0) scale = (float)fontAdvance / input.width;
        else scale = (float)upem / pixelsPerEm;

        // Without a backend the advance comes from the picture in pixels; with one, the font's own
        // wins and the picture's width stands in when that is below 1.
        var advance = FontBackend is null ? input.advanceX * upem / pixelsPerEm : fontAdvance >= 1 ? fontAdvance : scale * input.width;
        return new(scale * input.width, scale * input.height, scale * input.bearingX, bearingY ?? scale * input.bearingY, advance);
    }
}
