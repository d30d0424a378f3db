/*
 * Turns recorded quads into triangle indices and groups them into runs. AddSdfQuad only records;
 * later EmitContiguousQuadRun writes a plain text's quads in glyph order, or
 * MaterializeQuadTriangles writes the recorded ones as sorted. Both append at triangleCount, so a
 * run ends where the next one starts.
 */
namespace Halvane;

// Makes triangles of the quads, in the order that QuadSorter finds.
partial class GlyphoraMeshGenerator
{
    PooledBuffer<SdfRun> sdfRuns;

    /// <summary>Has a quad drawn with the glyphs.</summary>
    public void AddSdfQuad(int sequence, int baseIdx, LayerBlend blend) => scratch.quads.Add(new(sequence, baseIdx, blend));

    /// <summary>The quads are the glyphs of a plain text, in their order.</summary>
    void EmitContiguousQuadRun(int count)
    {
        if (count == 0) return;
        sdfRuns.Add(new() { sequence = DefaultFillSequence, triStart = triangleCount, vertMin = 0, vertMax = 4 * count, blend = LayerBlend.Normal });
        EnsureCapacity(0, 6 * count);
        for (var i = 0; i < count; i++) WriteQuad(4 * i);
    }

    void MaterializeQuadTriangles()
    {
        var quads = (ReadOnlySpan<SdfQuad>)scratch.quads.Span;
        if (quads.IsEmpty) return;
        EnsureCapacity(0, 6 * quads.Length);
        var sorter = new QuadSorter(scratch, buffers.paintOrders.Span, uvs1.data, overlayBandStart);
        sorter.Sort();

        var sequence = int.MinValue;
        SdfQuad previous = default;
        var previousIsGlyphMajor = false;
        for (var i = 0; i < quads.Length; i++)
        {
            var quad = quads[scratch.order[i]];
            var isGlyphMajor = sorter.IsGlyphMajor(quad);
            // A run has one blend, but may span several sequences while its quads are glyph-major.
            var continues = i > 0 && quad.blend == previous.blend && (quad.sequence == previous.sequence || isGlyphMajor && previousIsGlyphMajor);
            if (!continues)
            {
                // Runs opened by quads of sequence 3, 5 and 4 get 3, 5 and 5, so a later sort
                // cannot swap them.
                sequence = Math.Max(sequence, quad.sequence); // draws are sorted by it later
                sdfRuns.Add(new() { sequence = sequence, triStart = triangleCount, vertMin = int.MaxValue, blend = quad.blend });
            }
            ref var run = ref sdfRuns[sdfRuns.count - 1];
            // Starting from int.MaxValue and 0, quads at 8 and 4 give the range 4 to 12, end
            // excluded.
            run.vertMin = Math.Min(run.vertMin, quad.baseIdx);
            run.vertMax = Math.Max(run.vertMax, quad.baseIdx + 4);
            WriteQuad(quad.baseIdx);
            (previous, previousIsGlyphMajor) = (quad, isGlyphMajor);
        }
    }

    /// <summary>
    /// Appends two triangles, for b = 4 the indices 4, 5, 6 and 6, 7, 4; callers reserve the room
    /// first.
    /// </summary>
    void WriteQuad(int b)
    {
        var indices = triangles.data.AsSpan(triangleCount, 6);
        triangleCount += 6;
        indices[0] = b;
        indices[1] = b + 1;
        indices[2] = indices[3] = b + 2;
        indices[4] = b + 3;
        indices[5] = b;
    }
}
