using System.Numerics;
using System.Runtime.CompilerServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Brings the glyphs of all texts of a frame into the atlases: collects them by font and variation, lets each font render what is missing, and
/// carries out the wishes for more room or larger tiles that came up while meshes were built.
/// </summary>
static partial class GlyphBatchRasterizer
{
    const string PixelFontsKeyword = "HALVANE_PIXEL_FONTS";
    const int GlyphBitsLength = 1024;
    /// <summary>Fewer glyphs in all aren't worth waking other threads.</summary>
    const int MinParallelGlyphs = 16;

    /// <summary>The glyphs of one font in one variation.</summary>
    sealed class GlyphBatch
    {
        public GlyphoraFont.Core? font;
        public GlyphoraRenderMode mode;
        public readonly long[] glyphBits = new long[GlyphBitsLength];
        public int glyphBitsMax = -1;
        public GlyphoraFont.Core.PreparedBatch? prepared;
        public object? rendered;
        /// <summary>0 for the font as it is.</summary>
        public long varHash48;
        public int[]? ftCoords;
        /// <summary>For each glyph how far effects reach beyond it.</summary>
        public readonly FastIntDictionary<byte> fieldRequests = new();

        public void Add(uint glyph)
        {
            glyphBits[glyph >> 6] |= 1L << (int)(glyph & 63);
            glyphBitsMax = Math.Max(glyphBitsMax, (int)glyph);
        }

        public void RequestField(uint glyph, byte extent)
        {
            Add(glyph);
            if (extent != 0 && !(fieldRequests.TryGetValue((int)glyph, out var known) && known >= extent)) fieldRequests[(int)glyph] = extent;
        }

        public void List(List<uint> glyphs)
        {
            glyphs.Clear();
            for (var word = 0; word <= glyphBitsMax >> 6; word++)
                for (var bits = glyphBits[word]; bits != 0; bits &= bits - 1) glyphs.Add((uint)(word << 6 | BitOperations.TrailingZeroCount(bits)));
        }

        public void Release()
        {
            if (rendered is not null) font!.ReleaseRenderedBatch(rendered);
            prepared?.Return();
            (rendered, prepared) = (null, null);
        }

        public void Reset()
        {
            Release();
            if (glyphBitsMax >= 0) Array.Clear(glyphBits, 0, (glyphBitsMax >> 6) + 1);
            fieldRequests.Clear();
            (font, varHash48, ftCoords, glyphBitsMax) = (null, 0, null, -1);
        }
    }

    readonly record struct GlyphBatchKey(GlyphoraFont.Core Font, GlyphoraRenderMode Mode, long VarHash48);

    static readonly Dictionary<GlyphBatchKey, GlyphBatch> fontIndexMap = [];
    /// <summary>Kept from frame to frame; the first <see cref="fontBatchCount"/> are in use.</summary>
    static readonly List<GlyphBatch> fontBatches = [];
    static int fontBatchCount;
    static readonly List<uint> tempGlyphList = new(256);
    static readonly ConditionalWeakTable<GlyphoraFont.Core, Exception> failedFonts = [];

    public static void BeginCollection()
    {
        for (var i = 0; i < fontBatchCount; i++) fontBatches[i].Reset();
        fontIndexMap.Clear();
        fontBatchCount = 0;
    }

    static GlyphBatch GetOrCreateEntry(GlyphoraFont.Core font, GlyphoraRenderMode mode, long varHash48)
    {
        var key = font.IsColor ? new(font, GlyphoraRenderMode.SDF, 0) : new GlyphBatchKey(font, mode, varHash48);
        if (fontIndexMap.TryGetValue(key, out var batch)) return batch;
        // The shaders needn't look for squares before there are any.
        if (font.IsPixel) Shader.SetGlobalKeyword(PixelFontsKeyword, true);
        if (fontBatchCount == fontBatches.Count) fontBatches.Add(new());
        batch = fontBatches[fontBatchCount++];
        (batch.font, batch.mode, batch.varHash48) = (font, key.Mode, key.VarHash48);
        return fontIndexMap[key] = batch;
    }

    public static void Run()
    {
        var batches = fontBatches.GetRange(0, fontBatchCount);
        try
        {
            int total = 0, largest = 0;
            foreach (var batch in batches)
            {
                Attempt(batch, Prepare);
                var count = batch.prepared?.filteredGlyphs.count ?? 0;
                (total, largest) = (total + count, Math.Max(largest, count));
            }
            batches.RemoveAll(batch => batch.prepared is null);

            // A font spreads a large batch over the threads by itself.
            if (GlyphAtlas.RendersInParallel && batches.Count > 1 && total >= MinParallelGlyphs && largest < MinParallelGlyphs)
                WorkerPool.Execute(batches.Count, i => Attempt(batches[i], Render));
            else batches.ForEach(static batch => Attempt(batch, Render));
            batches.ForEach(static batch => Attempt(batch, Pack));
        }
        finally
        {
            for (var i = 0; i < fontBatchCount; i++) fontBatches[i].Release();
        }
    }

    static void Prepare(GlyphBatch batch)
    {
        batch.List(tempGlyphList);
        var hash = batch.varHash48 == 0 ? batch.font!.DefaultVarHash48 : batch.varHash48;
        batch.prepared = batch.font!.PrepareGlyphBatch(tempGlyphList, batch.mode, hash, batch.ftCoords, batch.fieldRequests);
    }

    static void Render(GlyphBatch batch) => batch.rendered = batch.font!.RenderPreparedBatch(batch.prepared!.Value);

    static void Pack(GlyphBatch batch)
    {
        if (batch.rendered is not null) batch.font!.PackRenderedBatch(batch.rendered, batch.prepared!.Value, batch.mode);
    }

    /// <summary>A font that fails shows nothing. It must not hold up the frame of all texts.</summary>
    static void Attempt(GlyphBatch batch, Action<GlyphBatch> step)
    {
        try
        {
            step(batch);
        }
        catch (Exception error)
        {
            TellOnce(batch.font!, error);
        }
    }

    static void TellOnce(GlyphoraFont.Core font, Exception error)
    {
        if (failedFonts.TryAdd(font, error)) Log.Exception(error);
    }
}
