using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Draws chosen glyphs once more, with a material of its own.</summary>
public abstract partial class SubMeshModifier : BaseModifier, ILayer
{
    readonly SubMeshBuffers mesh = new();
    GlyphoraMeshGenerator? generator;
    bool hasUvs2, hasUvs3;

    public int LayerSequence { get; set; }
    public virtual bool RendersBehindFill => false;
    public virtual bool ClaimsFill => false;

    /// <summary>While a mesh is made.</summary>
    private protected GlyphoraMeshGenerator Generator => generator!;

    /// <summary>The glyph at hand in <see cref="ShouldIncludeCurrentGlyph"/> and <see cref="OnQuadAppended"/>.</summary>
    protected GlyphHandle CurrentGlyph => new(Generator);

    protected Span<Color32> SubMeshColors => mesh.colors.Span;
    protected Span<Vector3> SubMeshVertices => mesh.vertices.Span;

    protected abstract bool ShouldIncludeCurrentGlyph();

    /// <summary>On the main thread. Without one nothing is drawn.</summary>
    protected abstract Material? GetMaterial();

    /// <summary>The place among the draws of the same layer.</summary>
    protected virtual int GetSortIndex() => 0;

    /// <summary>A face has been copied, and the copy may be changed.</summary>
    protected virtual void OnQuadAppended(int vertexStart) { }

    protected virtual void OnBeforeRebuild() { }

    protected void SetSubMeshUv2(int vertexIndex, Vector4 value) => (mesh.uvs2.Span[vertexIndex], hasUvs2) = (value, true);
    protected void SetSubMeshUv3(int vertexIndex, Vector4 value) => (mesh.uvs3.Span[vertexIndex], hasUvs3) = (value, true);

    protected void SetSubMeshUv2Quad(int vertexStart, Vector4 value)
    {
        for (var i = 0; i < 4; i++) SetSubMeshUv2(vertexStart + i, value);
    }

    protected void SetSubMeshUv3Quad(int vertexStart, Vector4 value)
    {
        for (var i = 0; i < 4; i++) SetSubMeshUv3(vertexStart + i, value);
    }

    /// <summary>Widens the copy of the face at hand, in glyph heights.</summary>
    protected void ExpandSubMeshQuad(int vertexStart, float delta) => mesh.ExpandQuad(vertexStart, delta, Generator, Generator.faceBaseIdx);

    protected override void OnEnable()
    {
        mesh.Clear();
        generator = Owner!.MeshGenerator;
        generator?.onRebuildStart.Subscribe(OnRebuildStart);
        generator?.onGlyph.Subscribe(OnGlyph, GlyphoraMeshGenerator.GlyphGeometryConsumerOrder, StyleRank);
        generator?.onCollectSubMeshes.Subscribe(OnCollectSubMeshes, 0, StyleRank);
    }

    protected override void OnDisable()
    {
        generator?.onRebuildStart.Unsubscribe(OnRebuildStart);
        generator?.onGlyph.Unsubscribe(OnGlyph);
        generator?.onCollectSubMeshes.Unsubscribe(OnCollectSubMeshes);
        generator = null;
    }

    protected override void OnDestroy() => mesh.Return();

    void OnRebuildStart()
    {
        mesh.Clear();
        hasUvs2 = hasUvs3 = false;
        OnBeforeRebuild();
    }

    void OnGlyph()
    {
        if (Generator.currentFaceExternal || !ShouldIncludeCurrentGlyph()) return;
        var first = mesh.AppendFace(Generator, Generator.faceBaseIdx);
        Generator.ApplyOpacityRamp(SubMeshColors, first, Generator.faceBaseIdx);
        OnQuadAppended(first);
    }

    void OnCollectSubMeshes(ref SubMeshCollectionContext context)
    {
        if (mesh.VertexCount == 0 || GetMaterial() is not { } material) return;
        context.Results.Add(
            mesh.ToRenderData(hasUvs2, hasUvs3) with { materialOverride = material, sequence = LayerSequence, sortIndex = GetSortIndex() });
    }
}
