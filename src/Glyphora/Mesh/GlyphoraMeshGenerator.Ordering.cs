namespace Halvane;

// Puts the quads in the order in which they are drawn: layer by layer, and where a text asks for it glyph by glyph.
partial class GlyphoraMeshGenerator
{
    /// <summary>Layers further apart are drawn as one.</summary>
    const int MaxSequenceRange = 4096;

    const byte GlyphMajor = 1;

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
        scratch.order.SetCount(quads.Length);
        for (var i = 0; i < quads.Length; i++) scratch.order[i] = i;
        SortByLayer(quads);
        var paintOrders = (ReadOnlySpan<byte>)buffers.paintOrders.Span;
        if (AnyGlyphMajor(paintOrders)) SortByGlyph(quads, paintOrders);

        var sequence = int.MinValue;
        SdfQuad previous = default;
        var previousIsGlyphMajor = false;
        for (var i = 0; i < quads.Length; i++)
        {
            var quad = quads[scratch.order[i]];
            var isGlyphMajor = quad.sequence < overlayBandStart && (PaintOrderOf(quad, paintOrders) & GlyphMajor) != 0;
            var continues = i > 0 && quad.blend == previous.blend && (quad.sequence == previous.sequence || isGlyphMajor && previousIsGlyphMajor);
            if (!continues)
            {
                sequence = Math.Max(sequence, quad.sequence); // draws are sorted by it later
                sdfRuns.Add(new() { sequence = sequence, triStart = triangleCount, vertMin = int.MaxValue, blend = quad.blend });
            }
            ref var run = ref sdfRuns[sdfRuns.count - 1];
            run.vertMin = Math.Min(run.vertMin, quad.baseIdx);
            run.vertMax = Math.Max(run.vertMax, quad.baseIdx + 4);
            WriteQuad(quad.baseIdx);
            (previous, previousIsGlyphMajor) = (quad, isGlyphMajor);
        }
    }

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

    void SortByLayer(ReadOnlySpan<SdfQuad> quads)
    {
        var (lowest, highest) = (int.MaxValue, int.MinValue);
        foreach (ref readonly var quad in quads) (lowest, highest) = (Math.Min(lowest, quad.sequence), Math.Max(highest, quad.sequence));
        if (lowest == highest) return;
        var range = (int)Math.Min((long)highest - lowest + 1, MaxSequenceRange);
        scratch.keys.SetCount(quads.Length);
        for (var i = 0; i < quads.Length; i++) scratch.keys[i] = (int)Math.Min((long)quads[i].sequence - lowest, range - 1);
        SortByKeys(range);
    }

    /// <summary>Orders what is in order already by another key, which comes first from then on.</summary>
    void SortByKeys(int keyCount)
    {
        var order = scratch.order.Span;
        var keys = scratch.keys.Span;
        scratch.starts.SetCountCleared(keyCount + 1);
        var starts = scratch.starts.Span;
        foreach (var key in keys) starts[key + 1]++;
        for (var i = 1; i < starts.Length; i++) starts[i] += starts[i - 1];
        scratch.reordered.SetCount(order.Length);
        foreach (var quad in order) scratch.reordered[starts[keys[quad]]++] = quad;
        (scratch.order, scratch.reordered) = (scratch.reordered, scratch.order);
    }

    static bool AnyGlyphMajor(ReadOnlySpan<byte> paintOrders)
    {
        foreach (var flags in paintOrders)
            if ((flags & GlyphMajor) != 0) return true;
        return false;
    }

    /// <summary>Clusters that ask for it are painted with all their layers, one after the other. Text between them is painted together.</summary>
    void SortByGlyph(ReadOnlySpan<SdfQuad> quads, ReadOnlySpan<byte> paintOrders)
    {
        scratch.clusterGroups.SetCount(paintOrders.Length);
        var groups = scratch.clusterGroups.Span;
        groups[0] = 0;
        for (var i = 1; i < groups.Length; i++)
            groups[i] = groups[i - 1] + (paintOrders[i] != paintOrders[i - 1] || (paintOrders[i] & GlyphMajor) != 0 ? 1 : 0);
        // Quads that stand for no cluster go with ordinary text at the end, or come after a text that ends otherwise.
        var otherGroup = paintOrders[^1] == 0 ? groups[^1] : groups[^1] + 1;
        MirrorReversed(groups, paintOrders);

        scratch.keys.SetCount(quads.Length);
        for (var i = 0; i < quads.Length; i++)
        {
            var cluster = ClusterOf(quads[i]);
            scratch.keys[i] = quads[i].sequence >= overlayBandStart ? otherGroup + 1 : (uint)cluster < (uint)groups.Length ? groups[cluster] : otherGroup;
        }
        SortByKeys(otherGroup + 2);
    }

    static void MirrorReversed(Span<int> groups, ReadOnlySpan<byte> paintOrders)
    {
        for (int start = 0, end; start < groups.Length; start = end)
        {
            end = start + 1;
            if ((paintOrders[start] & GlyphoraBuffers.PaintOrderReversed) == 0) continue;
            while (end < groups.Length && (paintOrders[end] & GlyphoraBuffers.PaintOrderReversed) != 0) end++;
            var sum = groups[start] + groups[end - 1];
            foreach (ref var group in groups[start..end]) group = sum - group;
        }
    }

    int ClusterOf(in SdfQuad quad) => (int)uvs1.data[quad.baseIdx].Z;

    byte PaintOrderOf(in SdfQuad quad, ReadOnlySpan<byte> paintOrders) =>
        !paintOrders.IsEmpty && ClusterOf(quad) is var cluster && (uint)cluster < (uint)paintOrders.Length ? paintOrders[cluster] : (byte)0;
}
