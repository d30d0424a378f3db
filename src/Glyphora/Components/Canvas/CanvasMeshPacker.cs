using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Turns the segments of a text's mesh into meshes that a canvas can draw: one interleaved stream, and indices of 16 bits. A segment that is too
/// large for these becomes several meshes. For the main thread.
/// </summary>
static class CanvasMeshPacker
{
    public const int MaxVertices = 65532;

    /// <summary>Which vertices and indices one mesh takes of the buffers below.</summary>
    public readonly record struct Slice(int VertexStart, int VertexCount, int IndexStart, int IndexCount);

    static readonly List<Slice> slices = [];
    static PooledBuffer<ushort> indices;

    // Of the slices: which vertex of the segment each of theirs is; and, by vertex of the segment, its place in the current slice, from 1 on.
    static PooledBuffer<int> sliceVertices, vertexSlots;

    /// <summary>Writes a whole segment into a mesh, whatever was in it.</summary>
    public static void Build(Mesh mesh, in GlyphoraRenderData segment)
    {
        if (segment.vertexCount == 0)
        {
            mesh.Clear();
            return;
        }
        var extraUvs = BeginVertices(mesh, segment, segment.vertexCount);
        var packer = new Packer(mesh, segment, extraUvs);
        for (var i = 0; i < segment.vertexCount; i++) packer.Add(segment.vertexOffset + i);
        indices.SetCount(segment.triangleCount);
        var triangles = segment.triangles.AsSpan(segment.triangleOffset, segment.triangleCount);
        for (var i = 0; i < triangles.Length; i++) indices[i] = (ushort)triangles[i];
        Finish(mesh, packer.Bounds, indices.Span);
    }

    /// <summary>Writes one of the slices that <see cref="Collect"/> found.</summary>
    public static void Build(Mesh mesh, in GlyphoraRenderData segment, Slice slice)
    {
        if (slice.VertexCount == 0)
        {
            mesh.Clear();
            return;
        }
        var extraUvs = BeginVertices(mesh, segment, slice.VertexCount);
        var packer = new Packer(mesh, segment, extraUvs);
        foreach (var vertex in sliceVertices.Span.Slice(slice.VertexStart, slice.VertexCount)) packer.Add(segment.vertexOffset + vertex);
        Finish(mesh, packer.Bounds, indices.Span.Slice(slice.IndexStart, slice.IndexCount));
    }

    /// <summary>A white rectangle.</summary>
    public static void BuildQuad(Mesh mesh, Rect rect)
    {
        mesh.SetVertexCount(4, VertexLayout.Canvas());
        var bytes = mesh.EditVertices(0, 4);
        bytes.Clear();
        ReadOnlySpan<Vector3> corners = [new(rect.XMin, rect.YMin, 0), new(rect.XMin, rect.YMax, 0), new(rect.XMax, rect.YMax, 0), new(rect.XMax, rect.YMin, 0)];
        for (var i = 0; i < 4; i++)
        {
            MemoryMarshal.Write(bytes[(32 * i)..], corners[i]);
            MemoryMarshal.Write(bytes[(32 * i + 12)..], new Color32(255, 255, 255));
        }
        Finish(mesh, new(corners[0], corners[2]), [0, 1, 2, 2, 3, 0]);
    }

    /// <summary>Divides a segment so that each part has few enough vertices. One that lies on both sides is in both.</summary>
    /// <returns>The parts, valid until the next call.</returns>
    public static ReadOnlySpan<Slice> Collect(in GlyphoraRenderData segment)
    {
        if (segment.triangleCount % 3 != 0) throw new InvalidOperationException("Canvas mesh triangle index count must be divisible by three.");
        slices.Clear();
        sliceVertices.FakeClear();
        indices.FakeClear();
        vertexSlots.SetCount(segment.vertexCount);
        vertexSlots.Span.Clear();

        var triangles = segment.triangles.AsSpan(segment.triangleOffset, segment.triangleCount);
        var (vertexStart, indexStart) = (0, 0);
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var triangle = triangles.Slice(i, 3);
            if (sliceVertices.count - vertexStart + CountNew(triangle) > MaxVertices)
            {
                Close(vertexStart, indexStart);
                (vertexStart, indexStart) = (sliceVertices.count, indices.count);
            }
            foreach (var vertex in triangle)
            {
                ref var slot = ref vertexSlots[vertex];
                if (slot == 0)
                {
                    sliceVertices.Add(vertex);
                    slot = sliceVertices.count - vertexStart;
                }
                indices.Add((ushort)(slot - 1));
            }
        }
        Close(vertexStart, indexStart);
        return CollectionsMarshal.AsSpan(slices);
    }

    static int CountNew(ReadOnlySpan<int> triangle)
    {
        var count = 0;
        for (var i = 0; i < 3; i++)
        {
            if ((uint)triangle[i] >= (uint)vertexSlots.count)
                throw new InvalidOperationException("Canvas mesh triangle references a vertex outside its segment.");
            if (vertexSlots[triangle[i]] == 0 && !triangle[..i].Contains(triangle[i])) count++;
        }
        return count;
    }

    static void Close(int vertexStart, int indexStart)
    {
        foreach (var vertex in sliceVertices.Span[vertexStart..]) vertexSlots[vertex] = 0;
        slices.Add(new(vertexStart, sliceVertices.count - vertexStart, indexStart, indices.count - indexStart));
    }

    static int BeginVertices(Mesh mesh, in GlyphoraRenderData segment, int count)
    {
        var extraUvs = (segment.hasUv1 ? 1 : 0) | (segment.hasUv2 ? 2 : 0) | (segment.hasUv3 ? 4 : 0);
        mesh.SetVertexCount(count, VertexLayout.Canvas(extraUvs));
        return extraUvs;
    }

    static void Finish(Mesh mesh, Bounds bounds, ReadOnlySpan<ushort> indices)
    {
        mesh.SetIndexCount(indices.Length);
        mesh.SetIndices(indices);
        mesh.SetSubMesh(new(0, indices.Length));
        mesh.Bounds = bounds;
    }

    /// <summary>Writes one vertex after the other, and measures them. A coordinate that is no number doesn't count.</summary>
    ref struct Packer(Mesh mesh, in GlyphoraRenderData segment, int extraUvs)
    {
        readonly Vector3[] vertices = segment.vertices;
        readonly Color32[] colors = segment.colors;
        readonly Vector4[] uvs0 = segment.uvs0;
        readonly Vector4[]? uvs1 = (extraUvs & 1) != 0 ? segment.uvs1 : null, uvs2 = (extraUvs & 2) != 0 ? segment.uvs2 : null,
            uvs3 = (extraUvs & 4) != 0 ? segment.uvs3 : null;
        Span<byte> target = mesh.EditVertices(0, mesh.VertexCount);
        Vector3 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);

        public readonly Bounds Bounds => new(min, max);

        public void Add(int vertex)
        {
            var position = vertices[vertex];
            min = Vector3.MinNumber(min, position);
            max = Vector3.MaxNumber(max, position);
            Write(position);
            Write(colors[vertex]);
            Write(uvs0[vertex]);
            if (uvs1 is not null) Write(uvs1[vertex]);
            if (uvs2 is not null) Write(uvs2[vertex]);
            if (uvs3 is not null) Write(uvs3[vertex]);
        }

        void Write<T>(T value) where T : unmanaged
        {
            MemoryMarshal.Write(target, value);
            target = target[Unsafe.SizeOf<T>()..];
        }
    }
}
