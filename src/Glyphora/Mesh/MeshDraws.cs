namespace Halvane;

/// <summary>
/// The draws of a text's mesh: as few as there can be, layer by layer, with those of modifiers between them where their layers lie.
/// </summary>
sealed class MeshDraws(QuadMesh mesh)
{
    /// <summary>The quads in the order in which they are drawn, a run for each layer.</summary>
    PooledBuffer<SdfRun> runs;

    /// <summary>The text's own draws. Until they are made of the runs, there are none.</summary>
    readonly List<GlyphoraRenderData> own = [];

    public bool AreMade { get; private set; }

    /// <summary>The mesh is gone.</summary>
    public void Clear()
    {
        runs.Return();
        own.Clear();
        AreMade = false;
    }

    /// <summary>Takes quads in the order in which they stand in the mesh, as those of a plain text.</summary>
    public void AddPlain(int count)
    {
        if (count == 0) return;
        runs.Add(new()
        {
            sequence = GlyphoraMeshGenerator.DefaultFillSequence, triStart = mesh.triangleCount, vertMin = 0, vertMax = 4 * count, blend = LayerBlend.Normal,
        });
        mesh.EnsureCapacity(0, 6 * count);
        for (var i = 0; i < count; i++) mesh.AddTriangles(4 * i);
    }

    /// <summary>Takes the recorded quads in the order that a sorter finds.</summary>
    public void AddSorted(MeshScratch scratch, in QuadSorter sorter)
    {
        var quads = (ReadOnlySpan<SdfQuad>)scratch.quads.Span;
        if (quads.IsEmpty) return;
        mesh.EnsureCapacity(0, 6 * quads.Length);
        sorter.Sort();

        var sequence = int.MinValue;
        SdfQuad previous = default;
        var previousIsGlyphMajor = false;
        for (var i = 0; i < quads.Length; i++)
        {
            var quad = quads[scratch.order[i]];
            var isGlyphMajor = sorter.IsGlyphMajor(quad);
            var continues = i > 0 && quad.blend == previous.blend && (quad.sequence == previous.sequence || isGlyphMajor && previousIsGlyphMajor);
            if (!continues)
            {
                sequence = Math.Max(sequence, quad.sequence); // draws are sorted by it later
                runs.Add(new() { sequence = sequence, triStart = mesh.triangleCount, vertMin = int.MaxValue, blend = quad.blend });
            }
            ref var run = ref runs[runs.count - 1];
            run.vertMin = Math.Min(run.vertMin, quad.baseIdx);
            run.vertMax = Math.Max(run.vertMax, quad.baseIdx + 4);
            mesh.AddTriangles(quad.baseIdx);
            (previous, previousIsGlyphMajor) = (quad, isGlyphMajor);
        }
    }

    /// <summary>Makes the text's own draws. The indices of each count from its first vertex then.</summary>
    /// <param name="others">The draws of modifiers.</param>
    /// <param name="fontId">The font of the text's own.</param>
    /// <param name="tier">How much of the shader these need.</param>
    public void Make(List<GlyphoraRenderData> others, int fontId, HalvaneSurfaceTier tier)
    {
        AreMade = true;
        for (int first = 0, next; first < runs.count; first = next)
        {
            var (vertMin, vertMax) = (runs[first].vertMin, runs[first].vertMax);
            for (next = first + 1; next < runs.count; next++)
            {
                if (runs[next].blend != runs[first].blend || AnyBetween(others, runs[next - 1].sequence, runs[next].sequence)) break;
                (vertMin, vertMax) = (Math.Min(vertMin, runs[next].vertMin), Math.Max(vertMax, runs[next].vertMax));
            }
            var start = runs[first].triStart;
            var end = next < runs.count ? runs[next].triStart : mesh.triangleCount;
            foreach (ref var index in mesh.Triangles.AsSpan(start..end)) index -= vertMin;
            own.Add(new()
            {
                fontId = fontId, sequence = runs[first].sequence, blend = runs[first].blend, surfaceTier = tier,
                vertices = mesh.Vertices, uvs0 = mesh.Uvs0, uvs1 = mesh.Uvs1, uvs2 = mesh.Uvs2, uvs3 = mesh.Uvs3, colors = mesh.Colors, triangles = mesh.Triangles,
                vertexOffset = vertMin, vertexCount = vertMax - vertMin, triangleOffset = start, triangleCount = end - start,
                hasUv1 = true, hasUv2 = mesh.Uvs2 is not null, hasUv3 = mesh.Uvs3 is not null,
            });
        }
    }

    /// <summary>Puts the text's own draws among those of modifiers.</summary>
    public void JoinInto(List<GlyphoraRenderData> others)
    {
        others.InsertRange(0, own);
        StableSortBySequence(others);
    }

    /// <summary>Whether a modifier's draw belongs between two layers of the text.</summary>
    static bool AnyBetween(List<GlyphoraRenderData> others, int below, int above)
    {
        foreach (var one in others)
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
}
