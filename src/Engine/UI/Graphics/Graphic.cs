using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;

namespace Zarnock.Engine.UI;

/// <summary>
/// Something to see on a canvas. What changes is only marked; once a frame, after the layout, the marked graphics make their meshes and
/// materials. Who can't wait calls <see cref="Rebuild"/>.
/// </summary>
public abstract class Graphic : UiComponent
{
    static readonly MeshBuilder s_builder = new();

    Color m_color = Color.White;
    Material? m_material, m_stencilMaterial;
    CanvasRenderer? m_renderer;
    Canvas? m_canvas;
    RectMask? m_mask;
    bool m_isMaskable = true, m_areVerticesDirty = true, m_isMaterialDirty = true, m_isCanvasKnown;

    public virtual Color Color
    {
        get => m_color;
        set
        {
            if (m_color == value) return;
            m_color = value;
            SetVerticesDirty();
        }
    }

    /// <summary>Null stands for <see cref="DefaultMaterial"/>.</summary>
    public virtual Material? Material
    {
        get => m_material;
        set
        {
            if (m_material == value) return;
            m_material = value;
            SetMaterialDirty();
        }
    }

    public virtual Material DefaultMaterial => UiMaterials.Default;

    /// <summary>The material with the changes that masks and other components of the node make to it.</summary>
    public virtual Material MaterialForRendering
    {
        get
        {
            var material = m_material ?? DefaultMaterial;
            var components = Node.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is IMaterialModifier modifier && components[i].IsActiveAndEnabled) material = modifier.ModifyMaterial(material);
            return material;
        }
    }

    public virtual Texture? MainTexture => null;

    /// <summary>Whether masks above hide parts of this graphic.</summary>
    public bool IsMaskable
    {
        get => m_isMaskable;
        set
        {
            if (m_isMaskable == value) return;
            m_isMaskable = value;
            if (IsActiveAndEnabled) RefreshMasks();
        }
    }

    /// <summary>Drawn also beside the canvases, in a window that is larger than they are.</summary>
    public bool IsWide
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            SetMaterialDirty();
        }
    }

    /// <summary>Whether pointers hit this graphic.</summary>
    public virtual bool RaycastTarget { get; set; } = true;

    /// <summary>Moves the edges of what pointers hit inwards; negative numbers make a small button easier to hit.</summary>
    public Edges RaycastPadding { get; set; }

    /// <summary>Made with the graphic when the node has none.</summary>
    public CanvasRenderer CanvasRenderer => m_renderer ??= Node.GetComponent<CanvasRenderer>() ?? Node.AddComponent<CanvasRenderer>();

    /// <summary>The nearest canvas above, or null.</summary>
    public Canvas? Canvas
    {
        get
        {
            if (m_isCanvasKnown) return m_canvas;
            var canvas = UI.Canvas.Above(Node);
            m_isCanvasKnown = IsActiveAndEnabled;
            m_canvas = m_isCanvasKnown ? canvas : null;
            return canvas;
        }
    }

    /// <summary>The place in the canvas's drawing order, or -1.</summary>
    public int Depth => CanvasRenderer.Depth;

    public event Action? LayoutDirty, VerticesDirty, MaterialDirty;

    /// <summary>Raised with true when masks hide the whole graphic, and with false when a part of it is back.</summary>
    public event Action<bool>? CullStateChanged;

    public void SetAllDirty()
    {
        SetLayoutDirty();
        SetVerticesDirty();
        SetMaterialDirty();
    }

    /// <summary>The graphic needs more or less room.</summary>
    public virtual void SetLayoutDirty()
    {
        if (!IsActiveAndEnabled) return;
        Layout.Mark(Rect);
        LayoutDirty?.Invoke();
    }

    public virtual void SetVerticesDirty()
    {
        m_areVerticesDirty = true;
        if (!IsActiveAndEnabled) return;
        CanvasUpdates.Mark(this);
        VerticesDirty?.Invoke();
    }

    public virtual void SetMaterialDirty()
    {
        m_isMaterialDirty = true;
        if (!IsActiveAndEnabled) return;
        CanvasUpdates.Mark(this);
        MaterialDirty?.Invoke();
    }

    public override void Rebuild(CanvasStep step)
    {
        // A hidden graphic waits: it is marked again when it comes back into view.
        if (step != CanvasStep.PreRender || CanvasRenderer.Cull) return;
        if (m_areVerticesDirty)
        {
            m_areVerticesDirty = false;
            UpdateGeometry();
        }
        if (m_isMaterialDirty)
        {
            m_isMaterialDirty = false;
            UpdateMaterial();
        }
    }

    /// <summary>Called by a mask above. The rectangle lies in the space of the root canvas.</summary>
    public virtual void SetClipRect(Rect clip, bool isValid)
    {
        if (isValid) CanvasRenderer.EnableRectClipping(clip);
        else CanvasRenderer.DisableRectClipping();
    }

    public virtual void SetClipSoftness(Vector2 softness) => CanvasRenderer.ClipSoftness = softness;

    /// <summary>Called by a mask above when it or the graphic moved: leaves out what lies outside.</summary>
    public virtual void Cull(Rect clip, bool isValid) =>
        SetCull(!isValid || !clip.Overlaps(Clipping.ToRootCanvas(Node, Rect.Rect)));

    /// <summary>Fades the renderer's colour, which multiplies that of the graphic, to another one.</summary>
    public virtual void CrossFadeColor(Color target, float duration, bool ignoresTimeScale = true, bool fadesAlpha = true)
    {
        var renderer = CanvasRenderer;
        if (!fadesAlpha) target.A = renderer.Color.A;
        Tweens.Kill(renderer);
        if (renderer.Color == target) return;
        if (duration <= 0) Apply(target);
        else Tween.To(renderer, static r => r.Color, (_, v) => Apply(v), target, duration).SetEase(TweenEase.Linear).SetUnscaled(ignoresTimeScale);

        void Apply(Color color)
        {
            renderer.Color = color;
            OnRendererColorChanged();
        }
    }

    public void CrossFadeAlpha(float alpha, float duration, bool ignoresTimeScale = true) =>
        CrossFadeColor(CanvasRenderer.Color.WithAlpha(alpha), duration, ignoresTimeScale);

    /// <summary>Called for a pointer inside the rectangle: false lets it through.</summary>
    public virtual bool IsHit(Vector2 screen) => true;

    /// <summary>Makes the mesh. <see cref="PopulateMesh"/> and the mesh modifiers of the node say what is in it.</summary>
    protected virtual void UpdateGeometry()
    {
        s_builder.Clear();
        if (Rect.Width > 0 && Rect.Height > 0) PopulateMesh(s_builder);
        var components = Node.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IMeshModifier modifier && components[i].IsActiveAndEnabled) modifier.ModifyMesh(s_builder);
        CanvasRenderer.SetMesh(s_builder);
    }

    protected virtual void PopulateMesh(MeshBuilder mesh) => mesh.AddQuad(Rect.Rect, new(0, 0, 1, 1), (Color32)m_color);

    protected virtual void UpdateMaterial()
    {
        CanvasRenderer.IsWide = IsWide;
        CanvasRenderer.MaterialCount = 1;
        CanvasRenderer.SetMaterial(MaterialForStencil(MaterialForRendering));
        CanvasRenderer.Texture = MainTexture;
    }

    /// <summary>Called when a fade has changed the renderer's colour: for graphics that draw with more than one.</summary>
    protected virtual void OnRendererColorChanged() { }

    /// <summary>Called after the graphic was hidden by masks or came back.</summary>
    protected virtual void OnCullingChanged()
    {
        if (!CanvasRenderer.Cull && (m_areVerticesDirty || m_isMaterialDirty)) CanvasUpdates.Mark(this);
    }

    protected override void OnEnabled()
    {
        m_isCanvasKnown = false;
        CanvasRenderer.Graphic = this;
        FindMask();
        SetAllDirty();
        if (Node.GetComponent<StencilMask>() is not null) Clipping.RefreshBelow(Node);
    }

    protected override void OnDisabled()
    {
        if (m_mask is not null)
        {
            m_mask.Remove(this);
            // Where it is shown next, there may be no mask to bring it back.
            SetCull(false);
        }
        // A graphic that rests in a pool must not keep the whole screen that it was last seen on.
        CanvasRenderer.Mask = m_mask = null;
        m_canvas = null;
        m_isCanvasKnown = false;
        m_isMaterialDirty = true;
        if (CanvasRenderer.Graphic == this) CanvasRenderer.Graphic = null;
        StencilMaterials.Remove(m_stencilMaterial);
        m_stencilMaterial = null;
        CanvasRenderer.Clear();
        m_areVerticesDirty = true;
        Layout.Mark(Rect);
        if (Node.GetComponent<StencilMask>() is not null) Clipping.RefreshBelow(Node);
    }

    protected override void OnRectSizeChanged() => SetVerticesDirty();

    protected override void OnAnimationApplied() => SetAllDirty();

    protected override void OnCanvasHierarchyChanged()
    {
        m_isCanvasKnown = false;
        if (IsActiveAndEnabled) RefreshMasks();
    }

    /// <summary>Hides or shows the graphic on behalf of the masks above.</summary>
    protected void SetCull(bool cull)
    {
        if (CanvasRenderer.Cull == cull) return;
        CanvasRenderer.Cull = cull;
        CullStateChanged?.Invoke(cull);
        OnCullingChanged();
    }

    /// <summary>A mask above came, went or changed.</summary>
    internal void RefreshMasks()
    {
        if (!IsActiveAndEnabled) return;
        FindMask();
        SetMaterialDirty();
    }

    void FindMask()
    {
        var mask = m_isMaskable ? RectMask.Above(Node) : null;
        if (mask == m_mask) return;
        m_mask?.Remove(this);
        m_mask = mask;
        CanvasRenderer.Mask = mask;
        if (mask is null) SetCull(false);
        else mask.Add(this);
    }

    Material MaterialForStencil(Material material)
    {
        var previous = m_stencilMaterial;
        m_stencilMaterial = null;
        // A mask's own graphic already has its state from the mask.
        var depth = m_isMaskable && Node.GetComponent<StencilMask>() is not { IsMasking: true } ? Clipping.StencilDepth(Node) : 0;
        if (depth > 0) material = m_stencilMaterial = StencilMaterials.Add(material, StencilState.Inside(depth));
        StencilMaterials.Remove(previous);
        return material;
    }
}
