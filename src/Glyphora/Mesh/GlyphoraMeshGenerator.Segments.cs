namespace Halvane;

// Hands the mesh out as draws: as few as there can be, with those of modifiers between them where their layers lie.
partial class GlyphoraMeshGenerator
{
    [ThreadStatic] static List<GlyphoraRenderData>? resultBuffer;

    readonly List<GlyphoraRenderData> cachedSegmentEntries = [];

    /// <summary>The runs have become draws, and their indices count from the first vertex of each.</summary>
    bool runsRebased;
    int segmentFontId;

    /// <summary>The draws, from the lowest up. The list is this thread's and holds until its next call, for whatever text.</summary>
    public List<GlyphoraRenderData> CollectRenderData()
    {
        var results = resultBuffer ??= new(4);
        results.Clear();
        if (!HasGeneratedData) return results;
        if (collectSubMeshes is { HasSubscribers: true })
        {
            var context = new SubMeshCollectionContext(results);
            collectSubMeshes.Invoke(ref context);
        }
        if (!runsRebased)
        {
            union.Publish();
            AddSegmentRuns(results);
            runsRebased = true;
        }
        results.InsertRange(0, cachedSegmentEntries);
        StableSortBySequence(results);
        return results;
    }

    void AddSegmentRuns(List<GlyphoraRenderData> subMeshes)
    {
        var runs = (ReadOnlySpan<SdfRun>)sdfRuns.Span;
        for (int first = 0, next; first < runs.Length; first = next)
        {
            var (vertMin, vertMax) = (runs[first].vertMin, runs[first].vertMax);
            for (next = first + 1; next < runs.Length; next++)
            {
                if (runs[next].blend != runs[first].blend || SubMeshSplitsRun(subMeshes, runs[next - 1].sequence, runs[next].sequence)) break;
                (vertMin, vertMax) = (Math.Min(vertMin, runs[next].vertMin), Math.Max(vertMax, runs[next].vertMax));
            }
            var start = runs[first].triStart;
            var end = next < runs.Length ? runs[next].triStart : triangleCount;
            foreach (ref var index in triangles.data.AsSpan(start..end)) index -= vertMin;
            cachedSegmentEntries.Add(new()
            {
                fontId = segmentFontId, sequence = runs[first].sequence, blend = runs[first].blend, surfaceTier = BaseSurfaceTier,
                vertices = vertices.data, uvs0 = uvs0.data, uvs1 = uvs1.data, uvs2 = uvs2.data, uvs3 = uvs3.data, colors = colors.data, triangles = triangles.data,
                vertexOffset = vertMin, vertexCount = vertMax - vertMin, triangleOffset = start, triangleCount = end - start,
                hasUv1 = true, hasUv2 = uvs2.data is not null, hasUv3 = uvs3.data is not null,
            });
        }
    }

    /// <summary>Whether a modifier's draw belongs between two layers of the text.</summary>
    static bool SubMeshSplitsRun(List<GlyphoraRenderData> subMeshes, int below, int above)
    {
        foreach (var one in subMeshes)
            if ((one.sequence > below || one.sequence == below && one.sortIndex >= 0) && (one.sequence < above || one.sequence == above && one.sortIndex < 0))
                return true;
        return false;
    }

    /// <summary>Mostly there is one draw, and they are nearly in order.</summary>
    static void StableSortBySequence(List<GlyphoraRenderData> draws)
    {
        for (var i = 1; i < draws.Count; i++)
        {
            var moved = draws[i];
            var at = i;
            for (; at > 0 && (draws[at - 1].sequence, draws[at - 1].sortIndex).CompareTo((moved.sequence, moved.sortIndex)) > 0; at--) draws[at] = draws[at - 1];
            draws[at] = moved;
        }
    }

    /// <summary>How much of the shader the text's own draws need.</summary>
    HalvaneSurfaceTier BaseSurfaceTier =>
        hasDeformedGlyphs ? HalvaneSurfaceTier.Full
        : union.IsShown ? HalvaneSurfaceTier.UnitedText
        : uvs2.data is not null || uvs3.data is not null ? HalvaneSurfaceTier.StyledText
        : HalvaneSurfaceTier.Text;
}
