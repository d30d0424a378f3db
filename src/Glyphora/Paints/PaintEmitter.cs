using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Writes the paints of one modifier into its text's mesh. Colours and gradients go into the text's own vertices; each texture needs a
/// draw, and so a mesh, of its own.
/// </summary>
sealed class PaintEmitter
{
    readonly List<TextureSubMesh> subMeshes = [];
    GlyphoraMeshGenerator? generator;
    BaseModifier? modifier;

    sealed class TextureSubMesh(Texture texture, int sequence, LayerBlend blend) : SubMeshBuffers
    {
        public readonly (Texture Texture, int Sequence, LayerBlend Blend) key = (texture, sequence, blend);
    }

    public PaintResolver Resolver { get; } = new();

    /// <summary>For as long as the modifier is enabled.</summary>
    public void Attach(BaseModifier owner, IPaintProvider? provider)
    {
        (modifier, generator) = (owner, owner.Owner!.MeshGenerator);
        generator?.onRebuildStart.Subscribe(Clear);
        generator?.onCollectSubMeshes.Subscribe(Collect);
        Watch(provider);
    }

    public void Watch(IPaintProvider? provider) => Resolver.Watch(provider, ReplayOwner);

    public void Detach()
    {
        generator?.onRebuildStart.Unsubscribe(Clear);
        generator?.onCollectSubMeshes.Unsubscribe(Collect);
        (modifier, generator) = (null, null);
        Resolver.Unwatch();
        Resolver.ResetResolution();
    }

    public void Return()
    {
        Resolver.ResetResolution();
        foreach (var subMesh in subMeshes) subMesh.Return();
        subMeshes.Clear();
    }

    /// <summary>Recolours a paint by one of the text's <see cref="ColorFilterStack">filters</see>.</summary>
    public void ApplyFilter(int filterIndex, ref PlacedPaint placed)
    {
        if (filterIndex == 0) return;
        var filters = generator!.filters;
        ref var paint = ref placed.paint;
        if (placed.IsSolid) paint.color = filters.GetMatrix(filterIndex).Transform(paint.color);
        else if (placed.IsTexture) placed.rampRow = filters.GetAtlasRow(filterIndex) + 1;
        else
        {
            placed.rampRow = Resolver.AcquireFiltered(paint.gradient, paint.color, filters.GetMatrix(filterIndex));
            paint.color = TextPaint.White with { A = paint.color.A };
        }
    }

    /// <summary>Paints a face itself. A texture is drawn in place of it.</summary>
    public void PaintFace(int faceBaseIdx, in PlacedPaint paint, in LayerCoverage coverage, int sequence, float expandDelta = 0)
    {
        generator!.StashPreClaimAlpha(faceBaseIdx);
        generator.fillReplacesFace |= paint.IsTexture;
        Paint(faceBaseIdx, faceBaseIdx, paint, coverage, sequence, default, expandDelta);
    }

    /// <summary>Paints a layer of a face. The paint stays with the quad when that is moved and widened.</summary>
    /// <param name="baseIdx">A copy of the face; a texture needs none.</param>
    /// <param name="faceBaseIdx">The face.</param>
    /// <param name="paint">What is drawn.</param>
    /// <param name="coverage">Where.</param>
    /// <param name="sequence">The layer.</param>
    /// <param name="offset">In the mesh.</param>
    /// <param name="expandDelta">In glyph heights.</param>
    public void Paint(int baseIdx, int faceBaseIdx, in PlacedPaint paint, in LayerCoverage coverage, int sequence, Vector2 offset, float expandDelta)
    {
        var gen = generator!;
        if (!paint.IsTexture)
        {
            CoverageQuadOps.Write(gen, baseIdx, faceBaseIdx, paint, coverage);
            gen.OffsetQuad(baseIdx, offset.X, offset.Y);
            if (baseIdx == faceBaseIdx) gen.ExpandFaceAtEnd(baseIdx, expandDelta);
            else gen.ExpandQuad(baseIdx, expandDelta);
            return;
        }

        var mesh = GetSubMesh(paint.paint.texture!, sequence, paint.paint.blend);
        var first = mesh.AppendFace(gen, faceBaseIdx);
        if (gen.TryGetColorFaceField(faceBaseIdx, out var field))
            ColorFieldQuad.Write(
                gen.Vertices, gen.Uvs1[faceBaseIdx].Z, mesh.vertices.data, mesh.uvs0.data, mesh.uvs1.data, faceBaseIdx, first, field);
        CoverageQuadOps.WriteColors(mesh.colors.Span[first..], paint.paint.color, gen, faceBaseIdx);
        CoverageQuadOps.WritePaint(mesh.uvs3.Span[first..], mesh.vertices.Span[first..], paint);
        mesh.uvs2.Span[first..].Fill(coverage.Channel);
        gen.ApplyOpacityRamp(mesh.colors.Span, first, faceBaseIdx);
        GlyphoraMeshGenerator.OffsetQuad(mesh.vertices.Span, first, offset.X, offset.Y, gen.SnapStep(faceBaseIdx));
        mesh.ExpandQuad(first, expandDelta, gen, faceBaseIdx);
    }

    /// <summary>Lays a part of a texture over a face, with the face's colours and colour filter.</summary>
    public void AppendTexturedFace(int faceBaseIdx, Texture texture, int sequence, LayerBlend blend, Rect uvRect)
    {
        var (gen, mesh) = (generator!, GetSubMesh(texture, sequence, blend));
        var first = mesh.VertexCount;
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector2(i >= 2 ? 1 : 0, i is 1 or 2 ? 1 : 0);
            mesh.AddVertex(
                gen.Vertices[faceBaseIdx + i], gen.Colors[faceBaseIdx + i], default,
                gen.Uvs1[faceBaseIdx] with { Y = 0, W = HalvaneCore.PackSurface(HalvaneSurfaceKind.Shape, corner.X) },
                new((int)CoverageMode.VertexCoverage, 1, 0, 0),
                new(uvRect.Position + uvRect.Size * corner, gen.Uvs3?[faceBaseIdx].Z ?? 0, PaintKind.Texture));
        }
        gen.ApplyOpacityRamp(mesh.colors.Span, first, faceBaseIdx);
        mesh.AddQuadTriangles(first);
    }

    /// <summary>They lie over each other in the order of their first faces, whatever that was in the last mesh.</summary>
    TextureSubMesh GetSubMesh(Texture texture, int sequence, LayerBlend blend)
    {
        TextureSubMesh? mesh = null;
        foreach (var known in subMeshes)
            if (known.key == (texture, sequence, blend)) mesh = known;
        if (mesh is { VertexCount: > 0 }) return mesh;
        if (mesh is not null) subMeshes.Remove(mesh);
        subMeshes.Add(mesh ??= new(texture, sequence, blend));
        return mesh;
    }

    void Clear()
    {
        Resolver.ReleaseFilteredRows();
        foreach (var subMesh in subMeshes) subMesh.Clear();
    }

    void Collect(ref SubMeshCollectionContext context)
    {
        for (var i = subMeshes.Count - 1; i >= 0; i--)
        {
            if (subMeshes[i].VertexCount > 0) continue;
            subMeshes[i].Return();
            subMeshes.RemoveAt(i);
        }
        var tier = generator!.hasDeformedGlyphs ? HalvaneSurfaceTier.Full : HalvaneSurfaceTier.StyledText;
        for (var i = 0; i < subMeshes.Count; i++)
        {
            var (texture, sequence, blend) = subMeshes[i].key;
            if (texture.IsDestroyed) continue;
            context.Results.Add(subMeshes[i].ToRenderData() with { paintTexture = texture, sequence = sequence, sortIndex = i, blend = blend, surfaceTier = tier });
        }
    }

    void ReplayOwner() => GlyphoraModifierInvalidation.MarkModifierDirty(modifier?.Owner, modifier, GlyphoraDirty.Mesh);
}
