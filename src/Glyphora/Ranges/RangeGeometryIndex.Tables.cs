namespace Halvane;

partial class RangeGeometryIndex
{
    [Flags]
    enum ClusterFlags : byte
    {
        None = 0,
        Positioned = 1,
        Visible = 2,

        /// <summary>Some of it is drawn just as it was laid out.</summary>
        Untouched = 4,
    }

    /// <summary>For each glyph of the layout its report, or -1 for a glyph drawn as it was laid out.</summary>
    PooledBuffer<int> geometryByPosition;

    /// <summary>The reports in the order of their code points; those of one begin at its offset.</summary>
    PooledBuffer<int> geometryByCluster;
    PooledBuffer<int> clusterOffsets;

    PooledBuffer<ClusterFlags> clusterFlags;
    bool hasTables;

    void ForgetTables()
    {
        hasTables = false;
        Array.Clear(blockBounds);
    }

    void BuildTables()
    {
        if (hasTables) return;
        hasTables = true;
        var glyphs = owner.ResultGlyphs;
        var count = owner.Buffers?.codepoints.count ?? 0;
        MapPositions(glyphs.Length);
        GroupByCluster(count);

        clusterFlags.SetCount(count);
        clusterFlags.Span.Clear();
        for (var i = 0; i < glyphs.Length; i++)
        {
            var cluster = glyphs[i].cluster;
            if ((uint)cluster >= (uint)count) continue;
            var flags = ClusterFlags.Positioned;
            if (!IsAbsent(cluster)) flags |= ClusterFlags.Visible;
            if (geometryByPosition[i] < 0) flags |= ClusterFlags.Untouched;
            clusterFlags[cluster] |= flags;
        }
    }

    void MapPositions(int glyphCount)
    {
        geometryByPosition.SetCount(glyphCount);
        geometryByPosition.Span.Fill(-1);
        for (var i = 0; i < glyphGeometry.count; i++)
        {
            ref readonly var geometry = ref glyphGeometry[i];
            if (!geometry.isVirtual && (uint)geometry.positionedGlyphIndex < (uint)glyphCount) geometryByPosition[geometry.positionedGlyphIndex] = i;
        }
    }

    void GroupByCluster(int count)
    {
        clusterOffsets.SetCount(count + 2);
        clusterOffsets.Span.Clear();
        var offsets = clusterOffsets.Span;
        foreach (ref readonly var geometry in glyphGeometry.Span)
            if ((uint)geometry.cluster < (uint)count) offsets[geometry.cluster + 2]++;
        for (var i = 2; i < offsets.Length; i++) offsets[i] += offsets[i - 1];

        // Filling moves each offset up to where the next one begins.
        geometryByCluster.SetCount(offsets[^1]);
        for (var i = 0; i < glyphGeometry.count; i++)
            if (glyphGeometry[i].cluster is var cluster && (uint)cluster < (uint)count) geometryByCluster[offsets[cluster + 1]++] = i;
    }

    ReadOnlySpan<int> GeometryOf(int cluster) =>
        (uint)cluster < (uint)clusterFlags.count ? geometryByCluster.Span[clusterOffsets[cluster]..clusterOffsets[cluster + 1]] : default;

    bool IsAbsent(int cluster) => owner.Buffers?.IsAbsent(cluster) == true;

    /// <summary>A scrambled or rolling letter has the place that it was laid out in, whatever is drawn there.</summary>
    bool HasSubstitute(int cluster) => owner.Buffers?.IsHidden(cluster) == true && !IsAbsent(cluster);
}
