/*
 * Turns the decoration meshes on one side of a text into segments that the owner collects. A dirty
 * mark makes OnDirty ask the owner to collect again. PrepareSegments and CollectSegments both
 * flush first, which runs Rebuild if the gradient atlas is ready; otherwise the former segments
 * are given out once more. Rebuild packs all draws into shared streams and stages a segment with
 * offsets for each.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Draws the decorations of a text in the world: as pieces of its mesh, before or after all others.</summary>
sealed class WorldRangeDecorationRenderer : RangeDecorationRenderer, IWorldTextDecoration
{
    public const int BehindSequence = int.MinValue, AboveSequence = int.MaxValue;

    readonly GlyphoraWorld owner;
    readonly bool above;
    readonly SubMeshBuffers streams = new();
    readonly List<BatchSegment> staged = [];
    readonly SurfaceMaterialPool.Slots materialSlots = new();
    PooledBuffer<Vector4> tangents;

    public WorldRangeDecorationRenderer(GlyphoraWorld owner, RangeDecorationOrder order)
    {
        (this.owner, above) = (owner, order == RangeDecorationOrder.Above);
        owner.SetDecorationRenderer(above, this);
    }

    public bool PrepareSegments()
    {
        Flush();
        return staged.Count > 0;
    }

    public void CollectSegments(List<BatchSegment> buffer)
    {
        Flush();
        // The arrays are put in only now, after Rebuild has added the last draw, so each segment
        // gets those in use at the end. All segments share them and differ by their offsets.
        foreach (var segment in staged)
            buffer.Add(segment with
            {
                vertices = streams.vertices.data, colors = streams.colors.data, triangles = streams.triangles.data, tangents = tangents.data,
                uvs0 = streams.uvs0.data, uvs1 = streams.uvs1.data, uvs2 = streams.uvs2.data, uvs3 = streams.uvs3.data,
            });
    }

    public override void Destroy()
    {
        // Leaves the owner before the buffers go back, so that the collection requested next is
        // made without this renderer.
        owner.SetDecorationRenderer(above, null);
        OnDirty();
        materialSlots.ReleaseFrom(0);
        staged.Clear();
        streams.Return();
        tangents.Return();
    }

    protected override void OnDirty()
    {
        if (EngineObject.Exists(owner)) owner.RequestRecollect();
    }

    protected override void Rebuild()
    {
        streams.Clear();
        tangents.FakeClear();
        staged.Clear();
        var baseMaterial = HalvaneMaterials.World(lit: false, HalvaneSurfaceTier.StyledText);
        BuildDrawBatches(baseMaterial);
        foreach (var draw in DrawBatches)
        {
            Write(draw, Scratch);
            // The offsets are read before this draw is copied: after a first draw of 4 vertices
            // and 6 indices, the second gets vertexOffset 4, triangleOffset 6 and sortIndex 1.
            staged.Add(new()
            {
                material = materialSlots.Resolve(staged.Count, baseMaterial, draw.Blend, draw.Texture),
                sequence = above ? AboveSequence : BehindSequence, sortIndex = staged.Count,
                vertexOffset = streams.VertexCount, vertexCount = Scratch.VertexCount,
                triangleOffset = streams.triangles.count, triangleCount = Scratch.IndexCount,
            });
            foreach (ref readonly var vertex in Scratch.Vertices)
            {
                streams.AddVertex(vertex.Position, vertex.Color, vertex.Uv0, vertex.Uv1, vertex.Uv2, vertex.Uv3);
                tangents.Add(vertex.Tangent);
            }
            // Indices stay relative to the draw's own first vertex, because Write starts each draw
            // from an empty builder.
            foreach (var index in Scratch.Indices) streams.triangles.Add((int)index);
        }
        // If three draws became one, slots 1 and 2 are let go here.
        materialSlots.ReleaseFrom(staged.Count);
    }
}
