/*
 * Times the way from a font's outlines to distance fields on one thread. ExtractOutlines fills
 * m_segments and m_tasks; Setup calls it first, because the tiles can only be allocated when the
 * tasks know their sizes. The two drawing benchmarks read those segments and tasks and write over
 * the same tiles at each call.
 */
using System.Runtime.InteropServices;

namespace Halvane.Benchmarks;

/// <summary>The steps that make 300 glyphs into tiles of an atlas, each by itself and on one thread.</summary>
public unsafe class GlyphBenchmarks
{
    const int GlyphCount = 300;

    GlyphoraFont m_font = null!;
    GlyphCurveCache m_outlines = null!;
    PooledBuffer<GlyphCurveCache.Segment> m_segments;
    SdfCore.GlyphTask[] m_tasks = null!;
    nint[] m_tiles = null!;

    [GlobalSetup]
    public void Setup()
    {
        m_font = OpenSans.Create();
        m_outlines = m_font.Runtime!.CurveCache!;
        m_tasks = [.. Enumerable.Range(0, GlyphCount).Select(_ => new SdfCore.GlyphTask())];
        ExtractOutlines();
        m_tiles = [.. m_tasks.Select(task => (nint)NativeMemory.Alloc((nuint)(task.tileSize * task.tileSize * 8)))];
    }

    [Benchmark]
    public void ExtractOutlines()
    {
        m_segments.count = 0;
        var face = m_outlines.RentFace(null);
        // Glyphs without an outline are skipped, so next runs ahead of found. The font must have
        // at least 300 glyphs with outlines for the loop to end.
        var (next, found) = (1u, 0);
        while (found < GlyphCount)
        {
            // Extraction appends to the shared buffer: if it grows from 40 to 52 segments, this
            // glyph has offset 40 and count 12.
            var offset = m_segments.count;
            var data = m_outlines.ExtractWithFace(face, next++, ref m_segments);
            if (data.isEmpty) continue;
            var (aspect, height) = (GlyphAtlas.ComputeAspect(data), (float)data.designHeight / m_font.UnitsPerEm);
            m_tasks[found++] = new()
            {
                segmentOffset = offset, segmentCount = m_segments.count - offset, aspect = aspect, glyphH = height,
                tileSize = GlyphAtlas.ClassifyTileSize(m_segments.Span[offset..], aspect, height, 1), padNorm = GlyphAtlas.PadTierToNorm(0, height),
            };
        }
        m_outlines.ReturnFace(face);
    }

    [Benchmark]
    public void DrawDistanceFields() => new SdfJob { segments = Segments, tasks = m_tasks, taskPointers = m_tiles, use8Bit = false, alpha = default }.Execute();

    [Benchmark]
    public void DrawSharpDistanceFields() => new MsdfJob { segments = Segments, tasks = m_tasks, taskPointers = m_tiles, use8Bit = false }.Execute();

    /// <summary>
    /// Made anew at each use, because extraction changes the count and may change the array.
    /// </summary>
    ReadOnlyMemory<GlyphCurveCache.Segment> Segments => new(m_segments.data, 0, m_segments.count);
}
