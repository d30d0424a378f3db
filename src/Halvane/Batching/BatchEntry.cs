using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The batcher's copy of one piece of a source's mesh.</summary>
sealed class BatchEntry
{
    PooledBuffer<Vector3> vertices;
    PooledBuffer<Vector4> uvs0, uvs1, uvs2, uvs3, tangents;
    PooledBuffer<Color32> colors;
    PooledBuffer<int> triangles;

    public BatchSlot slot = null!;
    public Material? material;
    public bool lit;
    public int sequence, sortIndex;

    /// <summary>Its place among the source's pieces.</summary>
    public int order;

    // Where it lies in the shared mesh, and what of it has to be written there.
    public BatchShard? shard;
    public int firstVertex, firstIndex;
    public BatchChannels dirty;
    public Bounds bounds;

    public int VertexCount => vertices.count;
    public int IndexCount => triangles.count;
    public ReadOnlySpan<Vector3> Vertices => vertices.Span;
    public ReadOnlySpan<Color32> Colors => colors.Span;
    public ReadOnlySpan<Vector4> Uvs0 => uvs0.Span;
    public ReadOnlySpan<int> Triangles => triangles.Span;

    /// <summary>Empty where the piece has none: uv1, uv2, uv3 and the tangents.</summary>
    public ReadOnlySpan<Vector4> Uvs1 => uvs1.Span;
    public ReadOnlySpan<Vector4> Uvs2 => uvs2.Span;
    public ReadOnlySpan<Vector4> Uvs3 => uvs3.Span;
    public ReadOnlySpan<Vector4> Tangents => tangents.Span;

    /// <summary>Whether a piece can take this one's place in the mesh.</summary>
    public bool HasLayoutOf(in BatchSegment segment) => material == segment.material && VertexCount == segment.vertexCount && IndexCount == segment.triangleCount
        && uvs1.count > 0 == segment.uvs1 is not null && uvs2.count > 0 == segment.uvs2 is not null
        && uvs3.count > 0 == segment.uvs3 is not null && tangents.count > 0 == segment.tangents is not null;

    /// <summary>Copies a piece. Returns what of it is new.</summary>
    public BatchChannels Take(in BatchSegment segment)
    {
        (material, lit, sequence, sortIndex) = (segment.material, segment.lit, segment.sequence, segment.sortIndex);
        var (offset, count) = (segment.vertexOffset, segment.vertexCount);
        var changed = BatchChannels.None;
        if (Copy(segment.vertices, offset, count, ref vertices)) changed |= BatchChannels.Positions;
        if (Copy(segment.colors, offset, count, ref colors)) changed |= BatchChannels.Colors;
        if (Copy(segment.uvs0, offset, count, ref uvs0)) changed |= BatchChannels.Uv0;
        if (Copy(segment.uvs1, offset, count, ref uvs1) | Copy(segment.uvs2, offset, count, ref uvs2) | Copy(segment.uvs3, offset, count, ref uvs3)
            | Copy(segment.tangents, offset, count, ref tangents)) changed |= BatchChannels.Extras;
        if (Copy(segment.triangles, segment.triangleOffset, segment.triangleCount, ref triangles)) changed |= BatchChannels.Indices;
        return changed;
    }

    /// <summary>The piece again. Its arrays are the entry's own.</summary>
    public BatchSegment ToSegment() => new()
    {
        material = material, lit = lit, sequence = sequence, sortIndex = sortIndex,
        vertices = vertices.data, uvs0 = uvs0.data, colors = colors.data, triangles = triangles.data,
        uvs1 = uvs1.count > 0 ? uvs1.data : null, uvs2 = uvs2.count > 0 ? uvs2.data : null, uvs3 = uvs3.count > 0 ? uvs3.data : null,
        tangents = tangents.count > 0 ? tangents.data : null,
        vertexCount = VertexCount, triangleCount = IndexCount,
    };

    public void Return()
    {
        vertices.Return();
        uvs0.Return();
        uvs1.Return();
        uvs2.Return();
        uvs3.Return();
        tangents.Return();
        colors.Return();
        triangles.Return();
        // A spare entry must not keep the scene of its last source.
        (slot, material, dirty) = (null!, null, BatchChannels.None);
    }

    static bool Copy<T>(T[]? source, int offset, int count, ref PooledBuffer<T> target) where T : unmanaged
    {
        var wanted = source is null ? default : source.AsSpan(offset, count);
        if (target.count == wanted.Length
            && System.Runtime.InteropServices.MemoryMarshal.AsBytes(target.Span).SequenceEqual(System.Runtime.InteropServices.MemoryMarshal.AsBytes(wanted))) return false;
        target.SetCount(wanted.Length);
        wanted.CopyTo(target.Span);
        return true;
    }
}
