using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>
/// Draws one canvas. It keeps the renderers in drawing order and gathers them into as few draws as the picture allows: a renderer joins an
/// earlier draw of its kind unless something in between lies under it. Only what changed is looked at again.
/// </summary>
sealed class CanvasDrawing(Canvas canvas)
{
    /// <summary>How many draws back a renderer looks for its kind.</summary>
    const int Reach = 16;

    readonly List<(CanvasRenderer Renderer, bool IsPop)> m_order = [];
    readonly List<CanvasRenderer> m_changed = [];
    readonly List<CanvasMesh> m_meshes = [];
    readonly List<CanvasBatch> m_batches = [];
    readonly PropertyBlock m_scratch = new();
    Matrix4x4 m_toWorld;
    // Left, lower, right and upper edge of what has changed since the last picture, in the space of the root canvas.
    Vector4 m_changedArea = Nowhere;
    int m_batchCount;
    bool m_isOrderChanged = true, m_isBatchingDue;

    static Vector4 Nowhere => new(float.PositiveInfinity, float.PositiveInfinity, float.NegativeInfinity, float.NegativeInfinity);
    static Vector4 Everywhere => new(-1e6f, -1e6f, 1e6f, 1e6f);

    public int DrawCount => m_batchCount;

    /// <summary>What is drawn, lowest first; pop draws come a second time.</summary>
    public List<(CanvasRenderer Renderer, bool IsPop)> Order => m_order;

    public void MarkOrderChanged() => m_isOrderChanged = true;

    public void AddChanged(CanvasRenderer renderer) => m_changed.Add(renderer);

    public void Remove(CanvasRenderer renderer)
    {
        renderer.Batch = null;
        (renderer.Drawing, renderer.DrawnMesh, renderer.VertexRoom, renderer.Depth, renderer.Changes) = (null, null, 0, -1, CanvasChange.None);
        m_isOrderChanged = true;
    }

    /// <returns>False when the last recorded draws are still right.</returns>
    public bool Update()
    {
        while (m_isOrderChanged || m_changed.Count > 0)
        {
            if (m_isOrderChanged) CollectOrder();
            ApplyChanges();
        }
        ref readonly var toWorld = ref canvas.RootCanvas.Node.LocalToWorld;
        var isMoved = m_toWorld != toWorld;
        if (isMoved) m_changedArea = Everywhere;
        m_toWorld = toWorld;
        if (!m_isBatchingDue) return isMoved;
        m_isBatchingDue = false;
        Batch();
        return true;
    }

    public void Record(CommandList commands, Rect? covered)
    {
        for (var i = 0; i < m_batchCount; i++) m_batches[i].Record(commands, m_toWorld, m_scratch, covered);
    }

    /// <summary>Where the picture may have changed since the last call, in the world of the canvases. Materials are compared with their last picture.</summary>
    public Rect TakeChangedArea()
    {
        for (var i = 0; i < m_batchCount; i++)
            if (m_batches[i].HasChangedMaterial) Include(m_batches[i].Bounds);
        var area = m_changedArea;
        m_changedArea = Nowhere;
        if (area.X >= area.Z || area.Y >= area.W) return default;
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(area.X, area.Y), new(area.Z, area.Y), new(area.X, area.W), new(area.Z, area.W)])
        {
            var place = Vector2.Transform(corner, m_toWorld);
            (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
        }
        return Rect.FromMinMax(min, max);
    }

    public void MarkMaterialsShown()
    {
        for (var i = 0; i < m_batchCount; i++) m_batches[i].MarkMaterialShown();
    }

    public void Clear()
    {
        for (var i = m_order.Count - 1; i >= 0; i--)
            if (m_order[i].Renderer.Drawing == this) Remove(m_order[i].Renderer);
        m_order.Clear();
        m_changed.Clear();
        foreach (var mesh in m_meshes) mesh.Dispose();
        m_meshes.Clear();
        m_batches.Clear();
        m_batchCount = 0;
    }

    void CollectOrder()
    {
        m_isOrderChanged = false;
        m_isBatchingDue = true;
        m_changedArea = Everywhere;
        foreach (var (renderer, _) in m_order)
            if (renderer.Drawing == this) renderer.Depth = -1;
        var previous = m_order.Count;
        Collect(canvas.Node);
        // Whoever was not met again has gone to another canvas.
        for (var i = 0; i < previous; i++)
            if (m_order[i].Renderer is { Depth: -1 } gone && gone.Drawing == this) Remove(gone);
        m_order.RemoveRange(0, previous);
        m_isOrderChanged = false;
    }

    void Collect(Node node)
    {
        if (node is not { ActiveSelf: true, IsDestroyed: false, Rect: { } rect }) return;
        if (rect.Canvas is { IsDrawing: true } other && other != canvas) return;
        var renderer = rect.Renderer;
        if (renderer is not null)
        {
            if (renderer.Drawing != this)
            {
                renderer.Drawing?.Remove(renderer);
                renderer.Drawing = this;
                renderer.MarkChanged(CanvasChange.Mesh);
            }
            renderer.Depth = m_order.Count;
            m_order.Add((renderer, false));
        }
        var children = node.Children;
        for (var i = 0; i < children.Count; i++) Collect(children[i]);
        if (renderer is { HasPopInstruction: true }) m_order.Add((renderer, true));
    }

    void ApplyChanges()
    {
        var root = canvas.RootCanvas.Node;
        if (!Matrix4x4.Invert(root.LocalToWorld, out var toRoot)) toRoot = default;
        var isFull = false;
        foreach (var renderer in m_changed)
        {
            // A renderer that left since is still in the list.
            if (renderer.Drawing != this) continue;
            if ((renderer.Changes & CanvasChange.Order) != 0) m_isOrderChanged = true;
            if ((renderer.Changes & (CanvasChange.Mesh | CanvasChange.Vertices)) != 0 && !renderer.Cull)
            {
                var mesh = MeshOf(renderer.Mesh.Layout);
                mesh.Place(renderer);
                isFull |= mesh.IsFull;
            }
        }
        foreach (var renderer in m_changed)
        {
            if (renderer.Drawing != this || renderer.Changes == CanvasChange.None) continue;
            m_isBatchingDue |= renderer.Changes != CanvasChange.Vertices;
            if (renderer.Batch is not null) Include(renderer.DrawnBounds);
            if ((renderer.Changes & (CanvasChange.Mesh | CanvasChange.Vertices)) != 0 && renderer is { Cull: false, DrawnMesh.IsFull: false }) Write(renderer, toRoot);
            if (renderer.IsVisible) Include(renderer.DrawnBounds);
            renderer.Changes = CanvasChange.None;
        }
        m_changed.Clear();
        if (!isFull) return;
        PlaceAll(toRoot);
        m_changedArea = Everywhere;
    }

    void Write(CanvasRenderer renderer, in Matrix4x4 toRoot)
    {
        var wasVisible = renderer.WasVisible;
        var bounds = renderer.DrawnMesh!.Write(renderer, renderer.Node.LocalToWorld * toRoot);
        renderer.WasVisible = renderer.IsVisible;
        m_isBatchingDue |= wasVisible != renderer.WasVisible;
        if (bounds == renderer.DrawnBounds) return;
        renderer.DrawnBounds = bounds;
        if (!m_isBatchingDue && renderer.IsVisible && !KeepsItsDraw(renderer)) m_isBatchingDue = true;
    }

    void Include(Vector4 bounds)
    {
        // One without a mesh lies nowhere.
        if (bounds.X >= bounds.Z && bounds.Y >= bounds.W) return;
        m_changedArea = new(MathF.Min(m_changedArea.X, bounds.X), MathF.Min(m_changedArea.Y, bounds.Y),
            MathF.Max(m_changedArea.Z, bounds.Z), MathF.Max(m_changedArea.W, bounds.W));
    }

    /// <summary>Whether a renderer that has moved may stay in its draw: nothing that it now touches is drawn on its wrong side.</summary>
    bool KeepsItsDraw(CanvasRenderer renderer)
    {
        if (renderer.Batch is not { } batch) return true;
        if (renderer.BatchPart < 0 || canvas.RootCanvas.Mode == CanvasMode.World) return false;
        var isEarlier = true;
        for (var i = 0; i < m_batchCount; i++)
        {
            var other = m_batches[i];
            if (other == batch) isEarlier = false;
            else if (isEarlier ? other.Overlaps(renderer.DrawnBounds, after: renderer.Depth) : other.Overlaps(renderer.DrawnBounds, before: renderer.Depth))
                return false;
        }
        batch.Place(renderer.BatchPart, renderer.DrawnBounds);
        return true;
    }

    /// <summary>Gives every renderer a new place in the meshes that have become too small.</summary>
    void PlaceAll(in Matrix4x4 toRoot)
    {
        foreach (var mesh in m_meshes)
        {
            if (!mesh.IsFull) continue;
            var count = 0;
            foreach (var (renderer, isPop) in m_order)
            {
                if (isPop || renderer.DrawnMesh != mesh) continue;
                renderer.VertexRoom = 0;
                // A long list has most of it behind its mask: what is out of sight takes no room.
                if (!renderer.Cull) count += renderer.Mesh.VertexCount + 8;
            }
            mesh.Reset(count);
            foreach (var (renderer, isPop) in m_order)
            {
                if (isPop || renderer.DrawnMesh != mesh || renderer.Cull) continue;
                mesh.Place(renderer);
                Write(renderer, toRoot);
            }
        }
        m_isBatchingDue = true;
    }

    CanvasMesh MeshOf(VertexLayout layout)
    {
        foreach (var mesh in m_meshes)
            if (ReferenceEquals(mesh.Layout, layout) || mesh.Layout.Equals(layout)) return mesh;
        var added = new CanvasMesh(layout);
        m_meshes.Add(added);
        return added;
    }

    void Batch()
    {
        m_batchCount = 0;
        foreach (var (renderer, _) in m_order) renderer.Batch = null;
        for (var place = 0; place < m_order.Count; place++)
        {
            var (renderer, isPop) = m_order[place];
            if (!renderer.IsVisible || renderer.Mesh.IndexCount == 0) continue;
            var materials = isPop ? renderer.PopMaterialCount : renderer.MaterialCount;
            for (var i = 0; i < materials; i++)
            {
                if ((isPop ? renderer.GetPopMaterial(i) : renderer.GetMaterial(i)) is not { } material) continue;
                // More materials than runs of triangles draw the last run again.
                BatchFor(new CanvasStyle(renderer, material), renderer.DrawnBounds).Add(renderer, Math.Min(i, renderer.Mesh.SubMeshCount - 1), place);
            }
        }
        foreach (var mesh in m_meshes) mesh.BeginIndices();
        for (var i = 0; i < m_batchCount; i++) m_batches[i].WriteIndices();
        foreach (var mesh in m_meshes) mesh.EndIndices();
        // Spare draws must not keep alive what is gone.
        for (var i = m_batchCount; i < m_batches.Count; i++) m_batches[i].Begin(default);
    }

    CanvasBatch BatchFor(in CanvasStyle style, Vector4 bounds)
    {
        for (var i = m_batchCount - 1; i >= Math.Max(0, m_batchCount - Reach); i--)
        {
            if (m_batches[i].Takes(style)) return m_batches[i];
            // Seen from the side, what doesn't overlap on the canvas may still do so on the screen.
            if (canvas.RootCanvas.Mode == CanvasMode.World || m_batches[i].Overlaps(bounds)) break;
        }
        if (m_batchCount == m_batches.Count) m_batches.Add(new CanvasBatch());
        var batch = m_batches[m_batchCount++];
        batch.Begin(style);
        return batch;
    }
}
