/*
 * Draws batches of glyphs with renderers that are lent out one glyph at a time. RenderGlyphsBatch
 * holds the read side of the lock and calls Render for each glyph, which takes a renderer from the
 * bag or makes one, and puts it back afterwards. A renderer tries the glyph's tree of paints
 * first, then the font's images, then plain FreeType. Dispose takes the write side, so it waits
 * for running batches, and a later batch that isn't empty throws.
 */
using System.Collections.Concurrent;

namespace Halvane;

/// <summary>Draws colour glyphs of one font on several threads, each with a face of its own.</summary>
sealed class ColorGlyphRendererPool(FontSource fontSource, int faceIndex, int pixelSize, bool canRenderCOLRv1) : IDisposable
{
    const int ParallelThreshold = 16;

    readonly ConcurrentBag<Renderer> availableRenderers = [];
    /// <summary>Held for reading while glyphs are drawn: the faces close only after that.</summary>
    readonly ReaderWriterLockSlim lifetime = new();
    bool disposed;

    /// <summary>A glyph that can't be drawn stays without pixels. The caller returns the pixels of the others.</summary>
    public ColorFontCore.RenderedGlyphData[] RenderGlyphsBatch(ReadOnlySpan<uint> glyphs, int colrPixelSize, bool allowParallel)
    {
        var results = new ColorFontCore.RenderedGlyphData[glyphs.Length];
        if (glyphs.IsEmpty) return results;
        using var _ = lifetime.Reading();
        ObjectDisposedException.ThrowIf(disposed, this);
        try
        {
            if (allowParallel && glyphs.Length >= ParallelThreshold)
            {
                // A lambda can't capture a span, so the workers get a copy. Each writes only the
                // slot of its own index, so the results need no lock.
                var wanted = glyphs.ToArray();
                WorkerPool.Execute(wanted.Length, i => Render(wanted[i], colrPixelSize, out results[i]));
            }
            else
                for (var i = 0; i < glyphs.Length; i++) Render(glyphs[i], colrPixelSize, out results[i]);
            return results;
        }
        catch
        {
            // The caller never sees the array after an exception, so the pixels already rented
            // must go back here.
            ColorFontCore.RenderedGlyphData.Release(results);
            throw;
        }
    }

    void Render(uint glyph, int colrPixelSize, out ColorFontCore.RenderedGlyphData result)
    {
        // The bag grows only when all its renderers are in use, so there are no more faces than
        // glyphs being drawn at once.
        if (!availableRenderers.TryTake(out var renderer)) renderer = new Renderer(fontSource, faceIndex, pixelSize, canRenderCOLRv1);
        try
        {
            renderer.TryRenderGlyph(glyph, colrPixelSize, out result);
        }
        finally
        {
            availableRenderers.Add(renderer);
        }
    }

    public void Dispose()
    {
        using var _ = lifetime.Writing();
        disposed = true;
        while (availableRenderers.TryTake(out var renderer)) renderer.Dispose();
    }

    /// <summary>
    /// Serves one thread at a time, because a FreeType face keeps its current size and its loaded
    /// glyph as state.
    /// </summary>
    sealed class Renderer : IDisposable
    {
        readonly FreeTypeFace face;
        readonly int faceIndex, pixelSize, strike;
        readonly bool hasImages;
        readonly COLRv1Renderer? colrV1Renderer;

        public Renderer(FontSource source, int faceIndex, int pixelSize, bool canRenderCOLRv1)
        {
            (this.faceIndex, this.pixelSize) = (faceIndex, pixelSize);
            face = FreeTypeFace.TryCreate(source, faceIndex) ?? throw new InvalidOperationException("Failed to create FreeType face");
            strike = FreeType.NearestStrike(face.Pointer, pixelSize);
            var info = FT.GetFaceInfo(face.Pointer);
            hasImages = info.HasSbix;
            if (canRenderCOLRv1 && info.IsScalable) colrV1Renderer = new COLRv1Renderer(face.Pointer);
        }

        public bool TryRenderGlyph(uint glyph, int colrPixelSize, out ColorFontCore.RenderedGlyphData result)
        {
            result = default;
            // Glyph 0 is the font's sign for a missing character, which gets no picture.
            if (glyph == 0) return false;
            if (colrV1Renderer is not null)
            {
                // The size has to be set first, since the root transform that comes with the paint
                // depends on it.
                if (!FT.SetPixelSize(face.Pointer, colrPixelSize)) return false;
                // Once a paint is found its result is final: a failure there doesn't lead to the
                // ways below.
                if (FT.GetColorGlyphPaint(face.Pointer, glyph, withRootTransform: true, out var root))
                    return colrV1Renderer.TryRenderGlyph(glyph, colrPixelSize, root, out result);
            }
            if (hasImages) return SbixImages.TryRenderGlyph(face, faceIndex, FT.GetFixedSizePpem(face.Pointer, strike), glyph, out result);
            // Sets the size again for each glyph, because the search for a paint may have left the
            // face at colrPixelSize.
            return FreeType.SetPixelSize(face.Pointer, strike, pixelSize) && FreeType.TryRenderGlyph(face.Pointer, glyph, out result);
        }

        public void Dispose() => face.Dispose();
    }
}
