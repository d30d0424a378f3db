/*
 * Keeps the copied pieces of many sources in one mesh under a parent node, with positions in that
 * parent's space. Add, Remove and MarkDirty only record what has to happen; Flush does the work,
 * so it has to run before the mesh is drawn. An added or removed entry makes the mesh stale, and
 * Rebuild then sorts the entries, lays out their ranges and writes everything. Otherwise Write
 * touches only the channels marked in each dirty entry. Release gives up the mesh and detaches the
 * entries.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// One shared mesh with the pieces of many sources: each lies where its source stands. Pieces of one material that lie behind each other are drawn at
/// once. Pieces that come or go have the mesh written anew; else only what has changed of them is.
/// </summary>
sealed class BatchShard(BatchKey key, Node parent)
{
    const string NodeName = "-_HVWB_";

    /// <summary>
    /// Each stream holds what one vertex channel of BatchChannels covers, so new colours rewrite
    /// stream 1 and nothing else. Stream 0 has to match PositionNormal, and the order within stream
    /// 3 has to match the places given to Interleave.
    /// </summary>
    static readonly VertexLayout layout = new(
        new(VertexAttribute.Position, 3), new(VertexAttribute.Normal, 3),
        new(VertexAttribute.Color, 4, IsBytes: true, Stream: 1),
        new(VertexAttribute.Uv0, 4, Stream: 2),
        new(VertexAttribute.Tangent, 4, Stream: 3), new(VertexAttribute.Uv1, 4, Stream: 3), new(VertexAttribute.Uv2, 4, Stream: 3),
        new(VertexAttribute.Uv3, 4, Stream: 3));

    /// <summary>
    /// Keeps the pieces of one source together and in their drawing order. It reads the slot, so an
    /// entry must leave the shard before its slot is cleared.
    /// </summary>
    static readonly Comparison<BatchEntry> byOrder = static (a, b) =>
        a.slot == b.slot ? a.order.CompareTo(b.order) : a.slot.component.InstanceId.CompareTo(b.slot.component.InstanceId);

    readonly List<BatchEntry> entries = [], dirty = [];
    readonly List<SubMesh> runs = [];
    Mesh? mesh;
    MeshRenderer? renderer;
    PooledBuffer<ushort> shortIndices;
    PooledBuffer<uint> longIndices;
    bool isStale, isLit;

    /// <summary>Where the group lay that the mesh moves with, when its positions were last written.</summary>
    Matrix4x4 placement;

    /// <summary>The normal of quads that take no light: towards the viewer.</summary>
    static readonly Vector3 unlitNormal = -Vector3.UnitZ;

    record struct PositionNormal(Vector3 Position, Vector3 Normal);

    public BatchKey Key => key;
    public int VertexCount { get; private set; }
    public bool IsReleased { get; private set; }

    /// <summary>Draws nothing any more.</summary>
    public bool IsOver => entries.Count == 0 || parent.IsDestroyed;

    public void Add(BatchEntry entry)
    {
        entry.shard = this;
        entries.Add(entry);
        VertexCount += entry.VertexCount;
        isStale = true;
    }

    /// <summary>
    /// Call this while the entry still has the buffers it was added with: its vertex count is read
    /// from them, and another count would leave the shard's total wrong.
    /// </summary>
    public void Remove(BatchEntry entry)
    {
        entries.Remove(entry);
        if (entry.dirty != 0) dirty.Remove(entry);
        VertexCount -= entry.VertexCount;
        (entry.shard, entry.dirty) = (null, BatchChannels.None);
        isStale = true;
    }

    public void MarkDirty(BatchEntry entry, BatchChannels channels)
    {
        // A stale mesh is written whole by the next Flush, so single changes need no record.
        if (channels == 0 || isStale) return;
        // Only the first change lists the entry; later ones just add their bits, so Flush writes
        // it once.
        if (entry.dirty == 0) dirty.Add(entry);
        entry.dirty |= channels;
    }

    public void Flush()
    {
        // Sources may have stayed where they are.
        if (parent.LocalToWorld != placement)
            foreach (var entry in entries) MarkDirty(entry, BatchChannels.Positions);
        placement = parent.LocalToWorld;
        // The first Flush comes this way too, as does one after the renderer was destroyed from
        // outside.
        if (isStale || !EngineObject.Exists(renderer)) Rebuild();
        else if (dirty.Count == 0) return;
        else
        {
            Matrix4x4.Invert(parent.LocalToWorld, out var toParent);
            foreach (var entry in dirty) Write(entry, toParent, entry.dirty);
        }
        foreach (var entry in dirty) entry.dirty = BatchChannels.None;
        dirty.Clear();
        FindBounds();
    }

    public void Release()
    {
        // Slots may still remember this shard as the place for new pieces; the flag tells the
        // batcher to choose another and to place the detached entries again.
        IsReleased = true;
        foreach (var entry in entries) (entry.shard, entry.dirty) = (null, BatchChannels.None);
        entries.Clear();
        dirty.Clear();
        shortIndices.Return();
        longIndices.Return();
        mesh?.Dispose();
        if (EngineObject.Exists(renderer)) renderer.Node.DestroyNow();
    }

    void Rebuild()
    {
        isStale = false;
        if (!EngineObject.Exists(renderer)) CreateRenderer();
        entries.Sort(byOrder);
        // One lit entry is enough for Write to work out normals from the quads of the whole mesh.
        isLit = entries.Exists(static entry => entry.lit);
        runs.Clear();
        renderer!.Materials.Clear();
        var (vertexCount, indexCount, runStart) = (0, 0, 0);
        for (var i = 0; i < entries.Count; i++)
        {
            var entry = entries[i];
            // A submesh starts wherever the material differs from that of the entry before. Three
            // entries of 6 indices with the materials A, A, B give the runs (0, 12) and (12, 6).
            if (i == 0 || entry.material != entries[i - 1].material)
            {
                renderer.Materials.Add(entry.material!);
                runStart = indexCount;
                runs.Add(default);
            }
            (entry.firstVertex, entry.firstIndex) = (vertexCount, indexCount);
            vertexCount += entry.VertexCount;
            indexCount += entry.IndexCount;
            runs[^1] = new(runStart, indexCount - runStart);
        }
        mesh!.SetVertexCount(vertexCount, layout);
        // The highest index is one below the vertex count, so 65535 vertices still fit 16 bits and
        // 65536 need 32.
        mesh.SetIndexCount(indexCount, use32Bits: vertexCount > ushort.MaxValue);
        mesh.SetSubMeshes(CollectionsMarshal.AsSpan(runs));
        Matrix4x4.Invert(parent.LocalToWorld, out var toParent);
        foreach (var entry in entries) Write(entry, toParent, BatchChannels.All);
    }

    void CreateRenderer()
    {
        mesh?.Dispose();
        mesh = new($"WorldBatch_{key.SortingLayer}_{key.SortingOrder}") { HideFlags = HideFlags.HiddenAndNotSaved };
        renderer = new() { Mesh = mesh, SortingLayer = key.SortingLayer, SortingOrder = key.SortingOrder };
        parent.Add(new Node($"{NodeName}{key.SortingLayer}_{key.SortingOrder}_-", layer: key.Layer) { renderer });
        renderer.Node.HideFlags = HideFlags.HiddenAndNotSaved;
    }

    void Write(BatchEntry entry, in Matrix4x4 toParent, BatchChannels channels)
    {
        var (first, count) = (entry.firstVertex, entry.VertexCount);
        if ((channels & BatchChannels.Positions) != 0)
        {
            // Takes vertices from the source's space through the world into the parent's. The
            // infinite limits give way to the first vertex.
            var (matrix, min, max) = (entry.slot.matrix * toParent, new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));
            var target = MemoryMarshal.Cast<byte, PositionNormal>(mesh!.EditVertices(first, count));
            var normal = unlitNormal;
            for (var i = 0; i < count; i++)
            {
                // Each fourth vertex starts a quad, whose normal then serves all its corners.
                if (isLit && i % 4 == 0 && i + 4 <= count) normal = NormalOf(entry.Vertices.Slice(i, 4), entry.slot.matrix);
                var position = Vector3.Transform(entry.Vertices[i], matrix);
                target[i] = new(position, normal);
                (min, max) = (Vector3.Min(min, position), Vector3.Max(max, position));
            }
            entry.bounds = new(min, max);
        }
        if ((channels & BatchChannels.Colors) != 0)
        {
            var target = MemoryMarshal.Cast<byte, Color32>(mesh!.EditVertices(first, count, 1));
            entry.Colors.CopyTo(target);
            // Scales the alpha in the mesh only; the entry keeps the source's values, so the next
            // opacity starts from them again. Alpha 200 at opacity 128 gives (25600 + 127) / 255 =
            // 100.
            if (entry.slot.opacity < byte.MaxValue)
                foreach (ref var color in target) color = color with { A = (byte)((color.A * entry.slot.opacity + 127) / 255) };
        }
        if ((channels & BatchChannels.Uv0) != 0) mesh!.SetVertices(entry.Uvs0, first, 2);
        if ((channels & BatchChannels.Extras) != 0)
        {
            var target = MemoryMarshal.Cast<byte, Vector4>(mesh!.EditVertices(first, count, 3));
            Interleave(entry.Tangents, target, 0);
            Interleave(entry.Uvs1, target, 1);
            Interleave(entry.Uvs2, target, 2);
            Interleave(entry.Uvs3, target, 3);
        }
        if ((channels & BatchChannels.Indices) != 0) WriteIndices(entry);
    }

    /// <summary>Which way a quad looks in the world.</summary>
    static Vector3 NormalOf(ReadOnlySpan<Vector3> quad, in Matrix4x4 toWorld)
    {
        // The edges from corner 0 to corners 1 and 3 span the quad. Without an area the result is
        // a zero vector, which is returned as it is because dividing by its length would give NaN.
        var normal = Vector3.Cross(Vector3.TransformNormal(quad[1] - quad[0], toWorld), Vector3.TransformNormal(quad[3] - quad[0], toWorld));
        var length = normal.Length();
        return length > 0 ? normal / length : normal;
    }

    static void Interleave(ReadOnlySpan<Vector4> source, Span<Vector4> target, int place)
    {
        // A vertex has four vectors in a row here: the uv1 of vertex 2 goes to 4 * 2 + 1 = 9.
        // Where the piece has no such set, zeros are written.
        for (var i = 0; i < target.Length / 4; i++) target[4 * i + place] = i < source.Length ? source[i] : default;
    }

    void WriteIndices(BatchEntry entry)
    {
        // Triangles without an area draw nothing.
        var source = entry.Triangles;
        // For a hidden source all indices name the same vertex. The index count stays, so hiding
        // and showing need no rebuild.
        var (first, isHidden) = (entry.firstVertex, entry.slot.isSuppressed);
        if (mesh!.Has32BitIndices)
        {
            longIndices.SetCount(source.Length);
            for (var i = 0; i < source.Length; i++) longIndices[i] = (uint)(isHidden ? first : first + source[i]);
            mesh.SetIndices(longIndices.Span, entry.firstIndex);
        }
        else
        {
            shortIndices.SetCount(source.Length);
            for (var i = 0; i < source.Length; i++) shortIndices[i] = (ushort)(isHidden ? first : first + source[i]);
            mesh.SetIndices(shortIndices.Span, entry.firstIndex);
        }
    }

    void FindBounds()
    {
        Bounds? all = null;
        // Hidden entries are left out. Relies on Write having set the bounds of each entry when
        // its positions were written.
        foreach (var entry in entries)
            if (!entry.slot.isSuppressed) all = all is { } bounds ? bounds.Including(entry.bounds.Min).Including(entry.bounds.Max) : entry.bounds;
        mesh!.Bounds = all ?? default;
    }
}
