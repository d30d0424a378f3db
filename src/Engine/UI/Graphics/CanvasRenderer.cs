using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>
/// What a node puts on its canvas: a mesh, which is copied at once, with one material for each run of triangles. It is drawn after the
/// renderers before it in the tree and before its children; pop materials draw the mesh once more after the children.
/// </summary>
public sealed class CanvasRenderer : UiComponent
{
    static readonly MeshBuilder s_builder = new();

    readonly Mesh m_mesh = new();
    Material?[] m_materials = [], m_popMaterials = [];
    Color m_color = Color.White;
    Vector2 m_clipSoftness;
    Rect m_clipRect;
    Texture? m_texture;
    bool m_cull, m_hasPop, m_isWide;

    /// <summary>The copy that is drawn: read it, but change it only through <see cref="SetMesh(Mesh?)"/>.</summary>
    public Mesh Mesh => m_mesh;

    /// <summary>Multiplies the mesh's colours. Its alpha fades what is drawn, with the alpha of the canvas groups above.</summary>
    public Color Color
    {
        get => m_color;
        set => Change(ref m_color, value, CanvasChange.Vertices);
    }

    /// <summary>The alpha that the canvas groups above leave.</summary>
    public float InheritedAlpha { get; private set; } = 1;

    /// <summary>Leaves the renderer out of the picture. The canvas takes over its vertices only once it is back.</summary>
    public bool Cull
    {
        get => m_cull;
        set => Change(ref m_cull, value, value ? CanvasChange.Style : CanvasChange.Style | CanvasChange.Vertices);
    }

    /// <summary>The picture for materials that take one from their renderer; null leaves the material's own.</summary>
    public Texture? Texture
    {
        get => m_texture;
        set => Change(ref m_texture, value, CanvasChange.Style);
    }

    /// <summary>Drawn also where the window is wider or higher than the canvases. Everything else ends with them.</summary>
    public bool IsWide
    {
        get => m_isWide;
        set => Change(ref m_isWide, value, CanvasChange.Style);
    }

    public bool HasRectClipping { get; private set; }

    /// <summary>In the space of the root canvas.</summary>
    public Rect ClipRect => m_clipRect;

    /// <summary>How far from the clip rectangle's edges the picture fades, inwards.</summary>
    public Vector2 ClipSoftness
    {
        get => m_clipSoftness;
        set => Change(ref m_clipSoftness, value, CanvasChange.Style);
    }

    public int MaterialCount
    {
        get => m_materials.Length;
        set => Resize(ref m_materials, value);
    }

    public int PopMaterialCount
    {
        get => m_popMaterials.Length;
        set => Resize(ref m_popMaterials, value);
    }

    /// <summary>Whether the pop materials are drawn.</summary>
    public bool HasPopInstruction
    {
        get => m_hasPop;
        set => Change(ref m_hasPop, value, CanvasChange.Order);
    }

    /// <summary>The place in its canvas's drawing order, or -1 while it isn't drawn.</summary>
    public int Depth { get; internal set; } = -1;

    /// <summary>Copies a mesh. Null clears the renderer.</summary>
    public void SetMesh(Mesh? mesh)
    {
        if (mesh is null)
        {
            Clear();
            return;
        }
        // A text with another letter has the same triangles: the canvas only takes over its vertices.
        var change = HasTrianglesOf(mesh) ? CanvasChange.Vertices : CanvasChange.Mesh;
        if (CanvasMesh.CanHold(mesh.Layout)) m_mesh.CopyFrom(mesh);
        else
        {
            s_builder.Clear();
            s_builder.Append(mesh);
            s_builder.Fill(m_mesh);
            m_mesh.SetSubMeshes(mesh.SubMeshes);
        }
        MarkChanged(change);
    }

    public void SetMesh(MeshBuilder builder)
    {
        MarkChanged(builder.Fill(m_mesh) ? CanvasChange.Mesh : CanvasChange.Vertices);
    }

    public void Clear()
    {
        if (m_mesh.VertexCount == 0) return;
        m_mesh.Clear();
        MarkChanged(CanvasChange.Mesh);
    }

    /// <summary>Clears the renderer and gives back the room of its mesh, for what won't be drawn for a while.</summary>
    public void ClearAndTrim()
    {
        Clear();
        m_mesh.Trim();
    }

    public Material? GetMaterial(int index = 0) => index < m_materials.Length ? m_materials[index] : null;

    public void SetMaterial(Material? material, int index = 0) => Change(ref m_materials[index], material, CanvasChange.Style);

    public Material? GetPopMaterial(int index = 0) => index < m_popMaterials.Length ? m_popMaterials[index] : null;

    public void SetPopMaterial(Material? material, int index = 0) => Change(ref m_popMaterials[index], material, CanvasChange.Style);

    /// <summary>The rectangle lies in the space of the root canvas.</summary>
    public void EnableRectClipping(Rect rect)
    {
        if (HasRectClipping && m_clipRect == rect) return;
        (HasRectClipping, m_clipRect) = (true, rect);
        MarkChanged(CanvasChange.Style);
    }

    public void DisableRectClipping()
    {
        if (!HasRectClipping) return;
        HasRectClipping = false;
        MarkChanged(CanvasChange.Style);
    }

    /// <summary>The canvas that draws this, its share of the canvas's vertices, and the bounds there.</summary>
    internal CanvasDrawing? Drawing { get; set; }
    internal CanvasMesh? DrawnMesh { get; set; }
    internal int FirstVertex { get; set; }
    internal int VertexRoom { get; set; }
    internal Vector4 DrawnBounds { get; set; }

    /// <summary>The draw that it is a part of, and which part; -1 when there are several.</summary>
    internal CanvasBatch? Batch { get; set; }
    internal int BatchPart { get; set; }

    internal CanvasChange Changes { get; set; }
    internal bool WasVisible { get; set; }

    /// <summary>The graphic that draws here, if it is one.</summary>
    internal Graphic? Graphic { get; set; }

    /// <summary>Looks again at what it clips once one of its targets has moved.</summary>
    internal RectMask? Mask { get; set; }

    internal bool IsVisible => !m_cull && m_color.A * InheritedAlpha > 0;

    internal void MarkMoved()
    {
        MarkChanged(CanvasChange.Vertices);
        if (Mask is not null) Mask.HasMovedTargets = true;
    }

    internal void SetInheritedAlpha(float alpha)
    {
        if (InheritedAlpha == alpha) return;
        InheritedAlpha = alpha;
        MarkChanged(CanvasChange.Vertices);
    }

    internal void MarkChanged(CanvasChange change)
    {
        if (Drawing is null) return;
        if (Changes == CanvasChange.None) Drawing.AddChanged(this);
        Changes |= change;
    }

    protected override void OnEnabled()
    {
        Rect.Renderer = this;
        InheritedAlpha = CanvasGroup.AlphaAbove(Node);
        Rect.MarkOrderChanged();
    }

    protected override void OnDisabled()
    {
        if (Rect.Renderer == this) Rect.Renderer = null;
        Drawing?.Remove(this);
        Rect.MarkOrderChanged();
    }

    protected override void OnDestroyed() => m_mesh.Dispose();

    void Change<T>(ref T field, T value, CanvasChange change)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkChanged(change);
    }

    bool HasTrianglesOf(Mesh mesh) =>
        m_mesh.VertexCount == mesh.VertexCount && m_mesh.Layout.Equals(mesh.Layout) && m_mesh.Has32BitIndices == mesh.Has32BitIndices
        && m_mesh.SubMeshes.SequenceEqual(mesh.SubMeshes) && m_mesh.GetIndices().SequenceEqual(mesh.GetIndices());

    void Resize(ref Material?[] materials, int count)
    {
        if (materials.Length == count) return;
        Array.Resize(ref materials, count);
        MarkChanged(CanvasChange.Order);
    }
}
