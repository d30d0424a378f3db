using System.Numerics;
using System.Runtime.InteropServices;

namespace Zarnock.Engine.Drawing;

/// <summary>
/// Vertices in a declared layout, indices of 16 or 32 bits, and the runs of them that are drawn with one material each.
/// Buffers only grow, so a mesh that is refilled every frame settles without allocating.
/// </summary>
public sealed class Mesh(string name = "") : EngineObject(name), IDisposable
{
    internal const int MaxStreams = 4;

    readonly MeshBuffer[] m_streams = new MeshBuffer[MaxStreams];
    MeshBuffer m_indices;
    SubMesh[] m_subMeshes = [];
    VertexLayout m_layout = VertexLayout.Canvas();

    public VertexLayout Layout => m_layout;
    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    public bool Has32BitIndices { get; private set; }
    public int SubMeshCount { get; private set; }
    public ReadOnlySpan<SubMesh> SubMeshes => m_subMeshes.AsSpan(0, SubMeshCount);

    /// <summary>Set by whoever fills the mesh, or by <see cref="RecalculateBounds"/>.</summary>
    public Bounds Bounds { get; set; }

    /// <summary>False once <see cref="MarkUnreadable"/> was called: the vertices can't be read or changed any more.</summary>
    public bool IsReadable { get; private set; } = true;

    internal object? Backing { get; set; }

    /// <summary>Fills the mesh with one interleaved stream and a single run of triangles.</summary>
    public void Set<T>(VertexLayout layout, ReadOnlySpan<T> vertices, ReadOnlySpan<ushort> indices) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(vertices);
        SetVertexCount(bytes.Length / layout.Stride(), layout);
        SetVertices(vertices);
        SetIndexCount(indices.Length);
        SetIndices(indices);
        SetSubMesh(new SubMesh(0, indices.Length));
    }

    /// <summary>Makes room for vertices of a layout. What the mesh held is undefined afterwards.</summary>
    public void SetVertexCount(int count, VertexLayout layout)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(layout.StreamCount, MaxStreams);
        ThrowIfUnreadable();
        m_layout = layout;
        VertexCount = count;
        for (var i = 0; i < MaxStreams; i++)
            m_streams[i].Resize(i < layout.StreamCount ? count * layout.Stride(i) : 0);
    }

    /// <summary>Writes whole vertices of a stream, as their bytes lie in memory.</summary>
    public void SetVertices<T>(ReadOnlySpan<T> vertices, int firstVertex = 0, int stream = 0) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(vertices);
        bytes.CopyTo(EditVertices(firstVertex, bytes.Length / m_layout.Stride(stream), stream));
    }

    /// <summary>The bytes of some vertices, to be overwritten at once: they count as changed.</summary>
    public Span<byte> EditVertices(int firstVertex, int count, int stream = 0)
    {
        ThrowIfUnreadable();
        var stride = m_layout.Stride(stream);
        return m_streams[stream].Edit(firstVertex * stride, count * stride);
    }

    public ReadOnlySpan<byte> GetVertices(int stream = 0)
    {
        ThrowIfUnreadable();
        return m_streams[stream].Bytes;
    }

    /// <summary>Makes room for indices. What the mesh held is undefined afterwards.</summary>
    public void SetIndexCount(int count, bool use32Bits = false)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        ThrowIfUnreadable();
        IndexCount = count;
        Has32BitIndices = use32Bits;
        m_indices.Resize(count * (use32Bits ? 4 : 2));
    }

    public void SetIndices(ReadOnlySpan<ushort> indices, int first = 0) => WriteIndices(indices, first, false);

    public void SetIndices(ReadOnlySpan<uint> indices, int first = 0) => WriteIndices(indices, first, true);

    public ReadOnlySpan<byte> GetIndices()
    {
        ThrowIfUnreadable();
        return m_indices.Bytes;
    }

    public int GetIndex(int i) => Has32BitIndices
        ? (int)MemoryMarshal.Cast<byte, uint>(GetIndices())[i]
        : MemoryMarshal.Cast<byte, ushort>(GetIndices())[i];

    public void SetSubMesh(SubMesh subMesh) => SetSubMeshes([subMesh]);

    public void SetSubMeshes(ReadOnlySpan<SubMesh> subMeshes)
    {
        foreach (var subMesh in subMeshes)
            if (subMesh.FirstIndex < 0 || subMesh.IndexCount < 0 || subMesh.FirstIndex + subMesh.IndexCount > IndexCount)
                throw new ArgumentOutOfRangeException(nameof(subMeshes), subMesh, $"The mesh has {IndexCount} indices.");
        if (m_subMeshes.Length < subMeshes.Length) m_subMeshes = new SubMesh[subMeshes.Length];
        subMeshes.CopyTo(m_subMeshes);
        SubMeshCount = subMeshes.Length;
    }

    public void CopyFrom(Mesh other)
    {
        SetVertexCount(other.VertexCount, other.Layout);
        for (var i = 0; i < m_layout.StreamCount; i++) SetVertices(other.GetVertices(i), 0, i);
        SetIndexCount(other.IndexCount, other.Has32BitIndices);
        other.GetIndices().CopyTo(m_indices.Edit(0, m_indices.Length));
        SetSubMeshes(other.SubMeshes);
        Bounds = other.Bounds;
    }

    public void Clear()
    {
        SetVertexCount(0, m_layout);
        SetIndexCount(0, Has32BitIndices);
        SubMeshCount = 0;
        Bounds = default;
    }

    /// <summary>Gives back the room of an empty mesh, which otherwise waits for the next content.</summary>
    public void Trim()
    {
        foreach (ref var stream in m_streams.AsSpan()) stream.Trim();
        m_indices.Trim();
    }

    public void RecalculateBounds()
    {
        var element = m_layout.Elements.IndexOf(m_layout.Elements.FirstOrDefault(e => e.Attribute == VertexAttribute.Position));
        if (VertexCount == 0 || !m_layout.Has(VertexAttribute.Position))
        {
            Bounds = default;
            return;
        }
        var (stream, offset) = (m_layout.Elements[element].Stream, m_layout.Offset(element));
        var bytes = GetVertices(stream);
        var first = MemoryMarshal.Read<Vector3>(bytes[offset..]);
        var bounds = new Bounds(first, first);
        for (var at = offset; at < bytes.Length; at += m_layout.Stride(stream))
            bounds = bounds.Including(MemoryMarshal.Read<Vector3>(bytes[at..]));
        Bounds = bounds;
    }

    /// <summary>Declares the mesh finished. It stays drawable, also after the graphics context was lost.</summary>
    public void MarkUnreadable() => IsReadable = false;

    public void Dispose() => DestroyNow();

    protected override void OnDestroyed()
    {
        (Backing as IDisposable)?.Dispose();
        Backing = null;
    }

    /// <summary>Adds what the mesh would draw now.</summary>
    internal void AddTo(ref HashCode fingerprint, int subMesh)
    {
        foreach (ref readonly var stream in m_streams.AsSpan()) fingerprint.Add(stream.Version);
        fingerprint.Add(m_indices.Version);
        if (subMesh < SubMeshCount) fingerprint.Add(m_subMeshes[subMesh]);
    }

    internal ref MeshBuffer Stream(int i) => ref m_streams[i];

    internal ref MeshBuffer IndexBuffer => ref m_indices;

    void WriteIndices<T>(ReadOnlySpan<T> indices, int first, bool are32Bits) where T : unmanaged
    {
        ThrowIfUnreadable();
        if (are32Bits != Has32BitIndices)
            throw new InvalidOperationException($"\"{Name}\" holds indices of {(Has32BitIndices ? 32 : 16)} bits.");
        var bytes = MemoryMarshal.AsBytes(indices);
        bytes.CopyTo(m_indices.Edit(first * bytes.Length / Math.Max(1, indices.Length), bytes.Length));
    }

    void ThrowIfUnreadable()
    {
        if (!IsReadable) throw new InvalidOperationException($"Mesh \"{Name}\" was marked unreadable.");
    }
}
