using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>
/// All vertices of one layout that a canvas draws. Each renderer has a place of its own in it, so that one that moves or changes writes
/// nothing but its own vertices, and any number of them can be drawn at once.
/// </summary>
sealed class CanvasMesh(VertexLayout layout) : IDisposable
{
    const int ColorOffset = 12;

    readonly List<uint> m_indices = [];
    readonly List<SubMesh> m_subMeshes = [];
    int m_used, m_room;

    public VertexLayout Layout { get; } = layout;
    public Mesh Mesh { get; } = new("Canvas");

    /// <summary>The vertices don't fit any more: every renderer must be placed anew.</summary>
    public bool IsFull { get; private set; }

    /// <summary>A single stream that begins with a position and a colour can be copied as it is.</summary>
    public static bool CanHold(VertexLayout layout) =>
        layout is { StreamCount: 1, Elements: [{ Attribute: VertexAttribute.Position, Components: 3 }, { Attribute: VertexAttribute.Color, IsBytes: true }, ..] };

    /// <summary>Empties the mesh and makes room for so many vertices, and as many again.</summary>
    public void Reset(int vertexCount)
    {
        m_used = 0;
        IsFull = false;
        m_room = (vertexCount * 2 + 63) & ~63;
        Mesh.SetVertexCount(m_room, Layout);
    }

    public void Place(CanvasRenderer renderer)
    {
        var count = renderer.Mesh.VertexCount;
        if (renderer.DrawnMesh == this && renderer.VertexRoom >= count) return;
        // Some slack: a counter's next text may be a little longer.
        var room = (count + 7) & ~7;
        renderer.DrawnMesh = this;
        if (m_used + room > m_room)
        {
            IsFull = true;
            renderer.VertexRoom = 0;
            return;
        }
        (renderer.FirstVertex, renderer.VertexRoom) = (m_used, room);
        m_used += room;
    }

    /// <summary>Copies a renderer's vertices into the canvas's space, with its colour and the alpha that the groups above leave.</summary>
    /// <returns>Left, lower, right and upper edge.</returns>
    public Vector4 Write(CanvasRenderer renderer, in Matrix4x4 toCanvas)
    {
        var source = renderer.Mesh.GetVertices();
        if (source.IsEmpty) return default;
        var stride = Layout.Stride();
        var target = Mesh.EditVertices(renderer.FirstVertex, renderer.Mesh.VertexCount);
        source.CopyTo(target);

        var color = renderer.Color;
        var tint = new Vector4(color.R, color.G, color.B, color.A * renderer.InheritedAlpha);
        var (min, max) = (new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));
        ref var first = ref MemoryMarshal.GetReference(target);
        for (var at = 0; at < target.Length; at += stride)
        {
            ref var position = ref Unsafe.As<byte, Vector3>(ref Unsafe.Add(ref first, at));
            position = Vector3.Transform(position, toCanvas);
            min = Vector3.Min(min, position);
            max = Vector3.Max(max, position);
        }
        if (tint != Vector4.One)
            for (var at = ColorOffset; at < target.Length; at += stride) Tint(ref Unsafe.As<byte, Color32>(ref Unsafe.Add(ref first, at)), tint);
        return new(min.X, min.Y, max.X, max.Y);
    }

    public void BeginIndices()
    {
        m_indices.Clear();
        m_subMeshes.Clear();
    }

    /// <summary>Starts a run that is drawn at once.</summary>
    /// <returns>Its number.</returns>
    public int BeginSubMesh()
    {
        m_subMeshes.Add(new SubMesh(m_indices.Count, 0));
        return m_subMeshes.Count - 1;
    }

    public void AddIndices(CanvasRenderer renderer, int subMesh)
    {
        var run = renderer.Mesh.SubMeshes[subMesh];
        var first = (uint)renderer.FirstVertex;
        var start = m_indices.Count;
        CollectionsMarshal.SetCount(m_indices, start + run.IndexCount);
        var target = CollectionsMarshal.AsSpan(m_indices)[start..];
        var bytes = renderer.Mesh.GetIndices();
        if (renderer.Mesh.Has32BitIndices)
        {
            var indices = MemoryMarshal.Cast<byte, uint>(bytes).Slice(run.FirstIndex, run.IndexCount);
            for (var i = 0; i < indices.Length; i++) target[i] = indices[i] + first;
        }
        else
        {
            var indices = MemoryMarshal.Cast<byte, ushort>(bytes).Slice(run.FirstIndex, run.IndexCount);
            for (var i = 0; i < indices.Length; i++) target[i] = indices[i] + first;
        }
        var last = m_subMeshes[^1];
        m_subMeshes[^1] = last with { IndexCount = last.IndexCount + run.IndexCount };
    }

    public void EndIndices()
    {
        var indices = CollectionsMarshal.AsSpan(m_indices);
        // Most moves change no order: then nothing goes to the graphics card.
        if (Mesh.IndexCount != indices.Length || !MemoryMarshal.AsBytes(indices).SequenceEqual(Mesh.GetIndices()))
        {
            Mesh.SetIndexCount(indices.Length, use32Bits: true);
            Mesh.SetIndices(indices);
        }
        Mesh.SetSubMeshes(CollectionsMarshal.AsSpan(m_subMeshes));
    }

    public void Dispose() => Mesh.Dispose();

    static void Tint(ref Color32 color, Vector4 tint)
    {
        var value = new Vector4(color.R, color.G, color.B, color.A) * tint + new Vector4(0.5f);
        value = Vector4.Clamp(value, Vector4.Zero, new Vector4(255));
        color = new Color32((byte)value.X, (byte)value.Y, (byte)value.Z, (byte)value.W);
    }
}
