using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>
/// Where a node of a canvas sits: its edges hang on anchors, given as shares of the parent's rectangle, and its pivot is its own origin.
/// Sizes are pushed down when something above changes, so that reading one costs nothing and components hear of every change.
/// </summary>
public sealed class UiRect
{
    Node? m_node;
    Vector2 m_anchorMin = new(0.5f), m_anchorMax = new(0.5f), m_pivot = new(0.5f), m_anchoredPosition, m_sizeDelta = new(100), m_size = new(100);

    /// <summary>A rectangle of a fixed size; the anchor, which is also its pivot, is a share of the parent: (0, 0) bottom left, (1, 1) top right.</summary>
    public static UiRect Box(float width, float height, float x = 0, float y = 0, Vector2? anchor = null, Vector2? pivot = null)
    {
        var at = anchor ?? new Vector2(0.5f);
        return new UiRect { AnchorMin = at, AnchorMax = at, Pivot = pivot ?? at, SizeDelta = new(width, height), AnchoredPosition = new(x, y) };
    }

    /// <summary>A rectangle that fills its parent but for these margins.</summary>
    public static UiRect Fill(float left = 0, float bottom = 0, float right = 0, float top = 0) => new()
    {
        AnchorMin = Vector2.Zero,
        AnchorMax = Vector2.One,
        OffsetMin = new(left, bottom),
        OffsetMax = new(-right, -top),
    };

    /// <summary>A rectangle as wide as its parent and of a fixed height, hanging on its top (1), bottom (0) or anywhere between.</summary>
    public static UiRect Row(float height, float y = 0, float anchor = 1, float left = 0, float right = 0) => new()
    {
        AnchorMin = new(0, anchor),
        AnchorMax = new(1, anchor),
        Pivot = new(0.5f, anchor),
        SizeDelta = new(-left - right, height),
        AnchoredPosition = new((left - right) / 2, y),
    };

    internal bool IsAttached => m_node is not null;

    public Node Node => m_node ?? throw new InvalidOperationException("The rectangle belongs to no node yet.");

    public Vector2 AnchorMin { get => m_anchorMin; set => Set(ref m_anchorMin, value); }
    public Vector2 AnchorMax { get => m_anchorMax; set => Set(ref m_anchorMax, value); }

    public Vector2 Pivot
    {
        get => m_pivot;
        set
        {
            if (m_pivot == value) return;
            m_pivot = value;
            m_node?.MarkPlacementChanged();
            NotifyRectChanged();
        }
    }

    /// <summary>The size beyond that of the anchors' rectangle: the size itself where the anchors lie together.</summary>
    public Vector2 SizeDelta { get => m_sizeDelta; set => Set(ref m_sizeDelta, value); }

    /// <summary>From the anchors' own pivot point to this rectangle's pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => m_anchoredPosition;
        set
        {
            if (m_anchoredPosition == value) return;
            m_anchoredPosition = value;
            m_node?.MarkPlacementChanged();
        }
    }

    public Vector3 AnchoredPosition3D
    {
        get => new(m_anchoredPosition, m_node?.LocalPosition.Z ?? 0);
        set
        {
            AnchoredPosition = new(value.X, value.Y);
            if (m_node is not null) m_node.LocalPosition = m_node.LocalPosition with { Z = value.Z };
        }
    }

    public Vector2 Size => m_size;
    public float Width => m_size.X;
    public float Height => m_size.Y;

    /// <summary>The rectangle in the node's own space, whose origin is the pivot.</summary>
    public Rect Rect => new(-m_pivot * m_size, m_size);

    /// <summary>The distance of the lower left corner from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => m_anchoredPosition - m_sizeDelta * m_pivot;
        set
        {
            var change = value - OffsetMin;
            if (change == default) return;
            m_anchoredPosition += change * (Vector2.One - m_pivot);
            m_sizeDelta -= change;
            Refresh();
        }
    }

    /// <summary>The distance of the upper right corner from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => m_anchoredPosition + m_sizeDelta * (Vector2.One - m_pivot);
        set
        {
            var change = value - OffsetMax;
            if (change == default) return;
            m_anchoredPosition += change * m_pivot;
            m_sizeDelta += change;
            Refresh();
        }
    }

    /// <summary>Gives one side a length, whatever the anchors are. Axis 0 is the width, 1 the height.</summary>
    public void SetLength(int axis, float length)
    {
        var delta = m_sizeDelta;
        delta[axis] = length - (m_anchorMax[axis] - m_anchorMin[axis]) * ParentSize[axis];
        SizeDelta = delta;
    }

    /// <summary>Pins one axis to the parent's lower left corner: the near edge at a distance from it, and a length.</summary>
    public void Place(int axis, float start, float length, float scale = 1)
    {
        var (min, max, delta, position) = (m_anchorMin, m_anchorMax, m_sizeDelta, m_anchoredPosition);
        min[axis] = max[axis] = 0;
        delta[axis] = length;
        position[axis] = start + length * m_pivot[axis] * scale;
        if (min == m_anchorMin && max == m_anchorMax && delta == m_sizeDelta && position == m_anchoredPosition) return;
        (m_anchorMin, m_anchorMax, m_sizeDelta, m_anchoredPosition) = (min, max, delta, position);
        Refresh();
    }

    /// <summary>Fills the parent.</summary>
    public void Stretch()
    {
        (m_anchorMin, m_anchorMax, m_sizeDelta, m_anchoredPosition) = (Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        Refresh();
    }

    /// <summary>Bottom left, top left, top right, bottom right, in the node's own space.</summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = new(rect.XMin, rect.YMin, 0);
        corners[1] = new(rect.XMin, rect.YMax, 0);
        corners[2] = new(rect.XMax, rect.YMax, 0);
        corners[3] = new(rect.XMax, rect.YMin, 0);
    }

    /// <summary>Bottom left, top left, top right, bottom right, in the world.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        ref readonly var toWorld = ref Node.LocalToWorld;
        for (var i = 0; i < 4; i++) corners[i] = Vector3.Transform(corners[i], toWorld);
    }

    /// <summary>The upright rectangle around this one, in the space of a node or in the world.</summary>
    public Rect GetBounds(Node? space = null)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        GetWorldCorners(corners);
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (var corner in corners)
        {
            var point = (space?.InverseTransformPoint(corner) ?? corner).AsVector2();
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }
        return Rect.FromMinMax(min, max);
    }

    /// <summary>Waits for <see cref="Layout"/> to run on it.</summary>
    internal bool IsLayoutMarked { get; set; }

    /// <summary>The enabled components of the node that a canvas asks for all the time.</summary>
    internal CanvasRenderer? Renderer { get; set; }
    internal Canvas? Canvas { get; set; }
    internal CanvasGroup? Group { get; set; }
    internal RectMask? Mask { get; set; }

    /// <summary>Called when the rectangle moves in the world, once until its place is read again.</summary>
    internal Action? Moved { get; set; }

    internal void OnMoved()
    {
        Renderer?.MarkMoved();
        Moved?.Invoke();
    }

    /// <summary>Has the canvas look anew what it draws and in which order.</summary>
    internal void MarkOrderChanged() => DrawingCanvas?.Drawing.MarkOrderChanged();

    internal void OnMovedInTree()
    {
        if (m_node is not { ActiveInHierarchy: true } node) return;
        CanvasGroup.SpreadAlpha(node, CanvasGroup.AlphaAbove(node.Parent));
        NotifyCanvasHierarchyChanged();
        NotifyCanvasGroupChanged();
    }

    /// <summary>Tells everything active from here down that it may have come under another canvas.</summary>
    internal void NotifyCanvasHierarchyChanged() => NotifyBelow(Component.Calls.CanvasHierarchyChanged);

    internal void NotifyCanvasGroupChanged() => NotifyBelow(static component => (component as UiComponent)?.OnCanvasGroupChanged());

    void NotifyBelow(Action<Component> call)
    {
        if (m_node is not { ActiveSelf: true } node) return;
        node.Notify(call);
        for (var i = 0; i < node.Children.Count; i++) node.Children[i].Rect?.NotifyBelow(call);
    }

    internal Canvas? DrawingCanvas
    {
        get
        {
            for (var node = m_node; node?.Rect is { } rect; node = node.Parent)
                if (rect.Canvas is { IsDrawing: true } canvas) return canvas;
            return null;
        }
    }

    /// <summary>From pixels of the window to the rectangle's own space. False when it is seen from the side.</summary>
    public bool TryGetLocalPoint(Vector2 screen, out Vector2 local) => TryGetLocalPoint(screen, UI.Canvas.Above(m_node)?.EventCamera, out local);

    /// <param name="camera">What the rectangle is seen through; null for one that lies on the screen.</param>
    public bool TryGetLocalPoint(Vector2 screen, Camera? camera, out Vector2 local)
    {
        if (camera is null) return TryProject(UiScreen.ToWorld(screen), out local);
        var ray = camera.ScreenRay(screen);
        local = default;
        if (!Matrix4x4.Invert(Node.LocalToWorld, out var toLocal)) return false;
        var (origin, direction) = (Vector3.Transform(ray.Origin, toLocal), Vector3.TransformNormal(ray.Direction, toLocal));
        if (MathF.Abs(direction.Z) < 1e-6f || origin.Z / direction.Z > 0) return false;
        var hit = origin - direction * (origin.Z / direction.Z);
        local = new(hit.X, hit.Y);
        return true;
    }

    /// <summary>Whether a pixel of the window lies in the rectangle.</summary>
    public bool Contains(Vector2 screen, Edges padding = default) => TryGetLocalPoint(screen, out var local) && padding.Shrink(Rect).Contains(local);

    public bool Contains(Vector2 screen, Camera? camera, Edges padding = default) =>
        TryGetLocalPoint(screen, camera, out var local) && padding.Shrink(Rect).Contains(local);

    /// <summary>The point of the rectangle's plane that is seen, straight from the front, at a point of the world.</summary>
    internal bool TryProject(Vector3 world, out Vector2 local)
    {
        ref readonly var m = ref Node.LocalToWorld;
        var (x, y) = (world.X - m.M41, world.Y - m.M42);
        var area = m.M11 * m.M22 - m.M12 * m.M21;
        local = new((x * m.M22 - y * m.M21) / area, (y * m.M11 - x * m.M12) / area);
        return MathF.Abs(area) >= 1e-9f;
    }

    /// <summary>The pivot's place relative to the parent's pivot.</summary>
    internal Vector2 LocalPosition
    {
        get => m_anchoredPosition + AnchorReference;
        set => AnchoredPosition = value - AnchorReference;
    }

    /// <summary>Zero without a parent.</summary>
    internal Vector2 ParentSize => m_node?.Parent?.Rect?.m_size ?? default;

    Vector2 AnchorReference
    {
        get
        {
            if (m_node?.Parent?.Rect is not { } parent) return default;
            var anchor = m_anchorMin + (m_anchorMax - m_anchorMin) * m_pivot;
            return (anchor - parent.m_pivot) * parent.m_size;
        }
    }

    internal void AttachTo(Node node)
    {
        if (m_node is not null) throw new InvalidOperationException($"The rectangle already belongs to \"{m_node.Name}\".");
        m_node = node;
    }

    /// <summary>Takes over what changed here or above, and tells the node's components when the size is another one.</summary>
    internal void Refresh()
    {
        m_node?.MarkPlacementChanged();
        var size = m_sizeDelta + (m_anchorMax - m_anchorMin) * ParentSize;
        if (size == m_size) return;
        m_size = size;
        if (m_node is null) return;
        // Children first: whoever hears of the new size finds everything below it settled.
        for (var i = 0; i < m_node.Children.Count; i++) m_node.Children[i].Rect?.Refresh();
        NotifyRectChanged();
    }

    void NotifyRectChanged()
    {
        if (m_node is { ActiveInHierarchy: true }) m_node.Notify(Component.Calls.RectSizeChanged);
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Refresh();
    }
}
