using System.Runtime.InteropServices;

namespace Halvane.Benchmarks;

/// <summary>The first frame of a screen full of text: 300 glyphs that no atlas has yet.</summary>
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
        using var resource = typeof(GlyphBenchmarks).Assembly.GetManifestResourceStream("Font")!;
        var data = new byte[resource.Length];
        resource.ReadExactly(data);
        m_font = GlyphoraFont.CreateFontAsset(data)!;
        m_outlines = m_font.Runtime!.CurveCache!;
        m_tasks = [.. Enumerable.Range(0, GlyphCount).Select(_ => new SdfCore.GlyphTask())];
        ExtractOutlines();
        m_tiles = [.. m_tasks.Select(task => (nint)NativeMemory.Alloc((nuint)(task.tileSize * task.tileSize * 8)))];
    }

    /// <summary>On one thread.</summary>
    [Benchmark]
    public void ExtractOutlines()
    {
        m_segments.count = 0;
        var face = m_outlines.RentFace(null);
        var (next, found) = (1u, 0);
        while (found < GlyphCount)
        {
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
    public void DrawDistanceFields() => Draw(new SdfJob { segments = Segments, tasks = m_tasks, taskPointers = m_tiles, use8Bit = false, alpha = default });

    [Benchmark]
    public void DrawSharpDistanceFields() => Draw(new MsdfJob { segments = Segments, tasks = m_tasks, taskPointers = m_tiles, use8Bit = false });

    ReadOnlyMemory<GlyphCurveCache.Segment> Segments => new(m_segments.data, 0, m_segments.count);

    static void Draw(DistanceFieldJob job) => WorkerPool.Execute(WorkerPool.ThreadCount + 1, _ => job.Execute());
}
