using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Shows the meshes on one side of a text, in as few draws as their order allows.</summary>
abstract class RangeDecorationRenderer
{
    /// <summary>In the order in which they are drawn.</summary>
    readonly List<RangeDecorationHandle> handles = [];

    readonly List<(RangeDecorationMesh Mesh, RangeDecorationBatch Batch)> drawSlices = [];
    readonly List<DrawBatch> drawBatches = [];
    bool pending;

    /// <summary>Batches of meshes that follow each other and are drawn alike.</summary>
    public readonly record struct DrawBatch(Texture? Texture, LayerBlend Blend, int SliceStart, int SliceCount);

    public ReadOnlySpan<DrawBatch> DrawBatches => CollectionsMarshal.AsSpan(drawBatches);

    public abstract void Destroy();

    /// <summary>Sees to it that <see cref="Flush"/> is called before the next picture.</summary>
    protected abstract void OnDirty();

    protected abstract void Rebuild();

    public void Add(RangeDecorationHandle handle)
    {
        var at = handles.Count;
        while (at > 0 && PlaceOf(handles[at - 1]).CompareTo(PlaceOf(handle)) > 0) at--;
        handles.Insert(at, handle);

        static (int, int, int) PlaceOf(RangeDecorationHandle handle) => (handle.Priority, handle.Rank, handle.Sequence);
    }

    public void Remove(RangeDecorationHandle handle)
    {
        handles.Remove(handle);
        MarkDirty();
    }

    public void Resort(RangeDecorationHandle handle)
    {
        Remove(handle);
        Add(handle);
    }

    public void MarkDirty()
    {
        if (pending) return;
        pending = true;
        OnDirty();
    }

    public void Flush()
    {
        if (!pending) return;
        // The vertices name rows of the atlas: until it has them, the old picture stays.
        if (GradientRampAtlas.Instance.Flush())
        {
            pending = false;
            Rebuild();
        }
        else OnDirty();
    }

    protected void BuildDrawBatches(Material baseMaterial)
    {
        drawSlices.Clear();
        drawBatches.Clear();
        foreach (var handle in handles)
            foreach (var batch in handle.Mesh.Batches)
            {
                if (drawBatches is not [.., var last] || (last.Texture, last.Blend) != (batch.Texture, batch.Blend))
                {
                    SurfaceMaterialPool.ValidateUse(baseMaterial, batch.Blend);
                    drawBatches.Add(new(batch.Texture, batch.Blend, drawSlices.Count, 0));
                }
                drawBatches[^1] = drawBatches[^1] with { SliceCount = drawBatches[^1].SliceCount + 1 };
                drawSlices.Add((handle.Mesh, batch));
            }
    }

    /// <summary>Makes one mesh of a draw's slices.</summary>
    protected void Write(in DrawBatch draw, MeshBuilder target)
    {
        target.Clear();
        foreach (var (mesh, batch) in CollectionsMarshal.AsSpan(drawSlices).Slice(draw.SliceStart, draw.SliceCount))
        {
            var shift = target.VertexCount - batch.VertexStart;
            foreach (ref readonly var vertex in mesh.Vertices.Slice(batch.VertexStart, batch.VertexCount)) target.AddVertex(vertex);
            var indices = mesh.Indices.Slice(batch.IndexStart, batch.IndexCount);
            for (var i = 0; i < indices.Length; i += 3)
                target.AddTriangle(indices[i] + shift, indices[i + 1] + shift, indices[i + 2] + shift);
        }
    }

    /// <summary>Renderers work one at a time, on the main thread.</summary>
    protected static MeshBuilder Scratch => field ??= new();
}
