using System.Numerics;

namespace Halvane;

/// <summary>What a thread needs while it makes the mesh of a text. Texts are made on several threads at once, each whole on one.</summary>
sealed class MeshScratch
{
    [ThreadStatic] static MeshScratch? current;

    /// <summary>What the atlas knows of the glyphs that this mesh uses.</summary>
    public readonly FastLongDictionary<GlyphAtlas.GlyphEntry> glyphEntries = new(512);
    public readonly HashSet<long> trackedKeys = [];

    public PooledBuffer<GlyphQuadInput> quadInputs;

    /// <summary>The positioned glyph behind each quad.</summary>
    public PooledBuffer<int> quadSources;
    public PooledBuffer<int> colorGlyphs;

    public PooledBuffer<SdfQuad> quads;

    // Ordering quads: their order, a spare for the next step, their keys, and where each key's quads go.
    public PooledBuffer<int> order, reordered, keys, starts;
    public PooledBuffer<int> clusterGroups;

    public PooledBuffer<UnionCandidate> unionCandidates;
    public PooledBuffer<int> unionLinks, unionLayers, unionLayerTable, unionBucketStarts, unionBucketEntries;
    public PooledBuffer<Vector4> unionRecords;

    public static MeshScratch Current => current ??= new();

    public void Begin()
    {
        glyphEntries.ClearFast();
        trackedKeys.Clear();
        quadInputs.FakeClear();
        quadSources.FakeClear();
        colorGlyphs.FakeClear();
        quads.FakeClear();
    }
}
