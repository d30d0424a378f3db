using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>A part of a mesh that is drawn with one texture and blend. Its indices count from the start of the mesh.</summary>
readonly record struct RangeDecorationBatch(Texture? Texture, LayerBlend Blend, int VertexStart, int VertexCount, int IndexStart, int IndexCount);

/// <summary>What one handle draws.</summary>
sealed class RangeDecorationMesh
{
    PooledBuffer<UiVertex> vertices;
    PooledBuffer<int> indices;
    PooledBuffer<RangeDecorationBatch> batches;
    RangeDecorationBatch? open;

    public ReadOnlySpan<UiVertex> Vertices => vertices.Span;
    public ReadOnlySpan<int> Indices => indices.Span;

    /// <summary>Those that are complete. None is empty.</summary>
    public ReadOnlySpan<RangeDecorationBatch> Batches => batches.Span;

    public bool IsEmpty => indices.count == 0;

    /// <summary>Goes on with the open batch if it is drawn alike.</summary>
    public void Begin(Texture? texture, LayerBlend blend)
    {
        if (open is { } batch && (batch.Texture, batch.Blend) == (texture, blend)) return;
        CompleteBatch();
        open = new(texture, blend, vertices.count, 0, indices.count, 0);
    }

    public int AddVertex(in UiVertex vertex)
    {
        vertices.Add(vertex);
        return vertices.count - 1;
    }

    public void AddTriangle(int a, int b, int c)
    {
        if (Math.Min(a, Math.Min(b, c)) < open!.Value.VertexStart || Math.Max(a, Math.Max(b, c)) >= vertices.count)
            throw new ArgumentOutOfRangeException(nameof(a), "A triangle can reference only vertices emitted for the current paint batch.");
        indices.Add(a);
        indices.Add(b);
        indices.Add(c);
    }

    public void CompleteBatch()
    {
        if (open is not { } batch) return;
        open = null;
        if (indices.count == batch.IndexStart) vertices.count = batch.VertexStart;
        else batches.Add(batch with { VertexCount = vertices.count - batch.VertexStart, IndexCount = indices.count - batch.IndexStart });
    }

    public void Clear()
    {
        vertices.count = indices.count = 0;
        batches.Clear();
        open = null;
    }

    public void Return()
    {
        vertices.Return();
        indices.Return();
        batches.Return();
        open = null;
    }
}
