using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>Arranges its node's children. What it needs itself follows from what they need.</summary>
public abstract class LayoutGroup : UiComponent, ILayoutGroup
{
    readonly LayoutLength[] m_lengths = new LayoutLength[2];
    Edges m_padding;
    Vector2 m_alignment = Anchor.TopLeft;

    public Edges Padding { get => m_padding; set => Change(ref m_padding, value); }

    /// <summary>Where the children stand when there is room to spare: (0, 1) is top left.</summary>
    public Vector2 Alignment { get => m_alignment; set => Change(ref m_alignment, value); }

    /// <summary>The children that take part, as of the last measure.</summary>
    protected List<UiRect> Items { get; } = [];

    public virtual void MeasureLayout(int axis)
    {
        if (axis == 0) CollectItems();
        m_lengths[axis] = MeasureItems(axis);
    }

    public LayoutLength GetLayoutLength(int axis) => m_lengths[axis];

    public abstract void ArrangeLayout(int axis);

    protected abstract LayoutLength MeasureItems(int axis);

    protected override void OnEnabled() => Layout.Mark(Rect);
    protected override void OnChildrenChanged() => Layout.Mark(Rect);
    protected override void OnDisabled() => Layout.Mark(Rect);

    protected override void OnRectSizeChanged() => Layout.MarkResized(Rect);

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsActiveAndEnabled) Layout.Mark(Rect);
    }

    /// <summary>From the near edge (left or top) to where the content begins.</summary>
    protected float StartOf(int axis, float contentLength)
    {
        var spare = Rect.Size[axis] - contentLength - m_padding.Sum[axis];
        return axis == 0 ? m_padding.Left + spare * m_alignment.X : m_padding.Top + spare * (1 - m_alignment.Y);
    }

    /// <summary>Puts a child at a distance from the near edge (left or top), with a length or with the one that it has.</summary>
    protected void PlaceItem(UiRect item, int axis, float start, float? length = null, float scale = 1)
    {
        var size = length ?? item.Size[axis];
        item.Place(axis, axis == 0 ? start : Rect.Height - start - size * scale, size, scale);
    }

    void CollectItems()
    {
        Items.Clear();
        var children = Node.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i] is { ActiveSelf: true, IsDestroyed: false, Rect: { } rect } child && !IgnoresLayout(child)) Items.Add(rect);
    }

    static bool IgnoresLayout(Node child)
    {
        var components = child.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutIgnorer { IgnoresLayout: true } && components[i].Enabled) return true;
        return false;
    }
}
