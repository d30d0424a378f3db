using System.Numerics;

namespace Halvane;

/// <summary>Finds the order in which the quads of a text are drawn: layer by layer, and where the text asks for it glyph by glyph.</summary>
/// <param name="scratch">Has the quads, and gets the order.</param>
/// <param name="paintOrders">What the text asks for, for each cluster.</param>
/// <param name="uvs1">Of the vertices: they know the quads' clusters.</param>
/// <param name="overlayBandStart">From this layer on, all lies over the glyphs.</param>
readonly ref struct QuadSorter(MeshScratch scratch, ReadOnlySpan<byte> paintOrders, ReadOnlySpan<Vector4> uvs1, int overlayBandStart)
{
    /// <summary>Layers further apart are drawn as one.</summary>
    const int MaxSequenceRange = 4096;

    const byte GlyphMajor = 1;

    readonly MeshScratch scratch = scratch;
    readonly ReadOnlySpan<byte> paintOrders = paintOrders;
    readonly ReadOnlySpan<Vector4> uvs1 = uvs1;
    readonly int overlayBandStart = overlayBandStart;

    public void Sort()
    {
        var quads = (ReadOnlySpan<SdfQuad>)scratch.quads.Span;
        scratch.order.SetCount(quads.Length);
        for (var i = 0; i < quads.Length; i++) scratch.order[i] = i;
        SortByLayer(quads);
        if (AnyGlyphMajor()) SortByGlyph(quads);
    }

    /// <summary>The quad is drawn with the other layers of its glyph.</summary>
    public bool IsGlyphMajor(in SdfQuad quad) =>
        quad.sequence < overlayBandStart && !paintOrders.IsEmpty
        && ClusterOf(quad) is var cluster && (uint)cluster < (uint)paintOrders.Length && (paintOrders[cluster] & GlyphMajor) != 0;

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

    bool AnyGlyphMajor()
    {
        foreach (var flags in paintOrders)
            if ((flags & GlyphMajor) != 0) return true;
        return false;
    }

    /// <summary>Clusters that ask for it are painted with all their layers, one after the other. Text between them is painted together.</summary>
    void SortByGlyph(ReadOnlySpan<SdfQuad> quads)
    {
        scratch.clusterGroups.SetCount(paintOrders.Length);
        var groups = scratch.clusterGroups.Span;
        groups[0] = 0;
        for (var i = 1; i < groups.Length; i++)
            groups[i] = groups[i - 1] + (paintOrders[i] != paintOrders[i - 1] || (paintOrders[i] & GlyphMajor) != 0 ? 1 : 0);
        // Quads that stand for no cluster go with ordinary text at the end, or come after a text that ends otherwise.
        var otherGroup = paintOrders[^1] == 0 ? groups[^1] : groups[^1] + 1;
        MirrorReversed(groups);

        scratch.keys.SetCount(quads.Length);
        for (var i = 0; i < quads.Length; i++)
        {
            var cluster = ClusterOf(quads[i]);
            scratch.keys[i] = quads[i].sequence >= overlayBandStart ? otherGroup + 1 : (uint)cluster < (uint)groups.Length ? groups[cluster] : otherGroup;
        }
        SortByKeys(otherGroup + 2);
    }

    void MirrorReversed(Span<int> groups)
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

    int ClusterOf(in SdfQuad quad) => (int)uvs1[quad.baseIdx].Z;
}
