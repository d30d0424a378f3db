using Zarnock.Engine;

namespace Zarnock.Game.Ui.Layouts;

/// <summary>Where along a row or column its children stand: a row starts on the left, a column at the top.</summary>
public enum MainAxisAlignment
{
    Start = 0,
    Center = 1,
    End = 2,
    /// <summary>The first at the start, the last at the end, the others evenly between.</summary>
    SpaceBetween = 3,
}

/// <summary>Where across a row or column its children stand.</summary>
public enum CrossAxisAlignment
{
    /// <summary>Where they are.</summary>
    None = 0,
    /// <summary>At the top of a row, on the left of a column.</summary>
    Start = 1,
    Center = 2,
    End = 3,
}

public enum LayoutOrdering
{
    Direct = 0,
    /// <summary>The last child is placed first.</summary>
    Reverse = 1,
}

/// <summary>What a row and a column have in common. The main axis is that along which the children follow each other.</summary>
public abstract class ManualLineLayoutGroup : ManualLayoutGroup
{
    readonly int m_axis, m_crossAxis;

    private protected ManualLineLayoutGroup(int axis) => (m_axis, m_crossAxis) = (axis, 1 - axis);

    public MainAxisAlignment Alignment { get; set; }
    public CrossAxisAlignment CrossAlignment { get; set; }

    /// <summary>Room between neighbours.</summary>
    public float Spacing { get; set; }

    public LayoutOrdering LayoutOrdering { get; set; }

    /// <summary>Shares out the length of the group among the children that grow, by their weights.</summary>
    private protected void SizeAlong(IReadOnlyList<ChildLayout> children)
    {
        var (weights, content) = (0f, SpacingOf(children.Count));
        foreach (var child in children)
        {
            if (child.Grows(m_axis)) weights += child.Item!.Flexible(m_axis);
            else content += OuterLength(child, m_axis);
        }
        if (Sizing(m_axis) == ManualSizingMode.FitContent) Rect.SetLength(m_axis, Clamp(m_axis, content + Sum(Padding, m_axis)));
        Shrink(children, content - InnerLength(m_axis));
        if (weights <= 0) return;
        var free = Math.Max(InnerLength(m_axis) - content, 0);
        foreach (var child in children)
            if (child.Grows(m_axis)) child.SetLength(m_axis, free * child.Item!.Flexible(m_axis) / weights - Sum(child.Margins, m_axis));
    }

    /// <summary>Gives the children that grow across the line all the room there.</summary>
    private protected void SizeAcross(IReadOnlyList<ChildLayout> children)
    {
        if (Sizing(m_crossAxis) == ManualSizingMode.FitContent)
        {
            var content = 0f;
            foreach (var child in children)
                if (!child.Grows(m_crossAxis)) content = Math.Max(content, OuterLength(child, m_crossAxis));
            Rect.SetLength(m_crossAxis, Clamp(m_crossAxis, content + Sum(Padding, m_crossAxis)));
        }
        foreach (var child in children)
            if (child.Grows(m_crossAxis)) child.SetLength(m_crossAxis, InnerLength(m_crossAxis) - Sum(child.Margins, m_crossAxis));
    }

    private protected void Place(IReadOnlyList<ChildLayout> children)
    {
        PlaceAlong(children);
        if (CrossAlignment != CrossAxisAlignment.None) PlaceAcross(children);
    }

    /// <summary>Called when the children need so much more room than there is, or less than none.</summary>
    private protected virtual void Shrink(IReadOnlyList<ChildLayout> children, float overflow) { }

    void PlaceAlong(IReadOnlyList<ChildLayout> children)
    {
        var (near, far) = Ends(Padding, m_axis);
        var half = Rect.Size[m_axis] / 2;
        var content = 0f;
        foreach (var child in children) content += OuterLength(child, m_axis);
        var (at, gap) = Alignment switch
        {
            MainAxisAlignment.Start => (near - half, Spacing),
            MainAxisAlignment.Center => ((near - far - content - SpacingOf(children.Count)) / 2, Spacing),
            MainAxisAlignment.End => (half - far - content - SpacingOf(children.Count), Spacing),
            MainAxisAlignment.SpaceBetween => (near - half, children.Count > 1 ? (2 * half - near - far - content) / (children.Count - 1) : 0),
            _ => throw new ArgumentOutOfRangeException(nameof(Alignment), Alignment, null),
        };
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[LayoutOrdering == LayoutOrdering.Reverse ? children.Count - 1 - i : i];
            Center(child.Rect, m_axis);
            var length = Measure(child, m_axis);
            var (before, after) = Ends(child.Margins, m_axis);
            Place(child.Rect, m_axis, Direction(m_axis) * (at + before + length / 2), length);
            at += before + length + after + gap;
        }
    }

    void PlaceAcross(IReadOnlyList<ChildLayout> children)
    {
        var (near, far) = Ends(Padding, m_crossAxis);
        var half = Rect.Size[m_crossAxis] / 2;
        foreach (var child in children)
        {
            Center(child.Rect, m_crossAxis);
            var length = Measure(child, m_crossAxis);
            var (before, after) = Ends(child.Margins, m_crossAxis);
            var middle = CrossAlignment switch
            {
                CrossAxisAlignment.Start => near - half + before + length / 2,
                CrossAxisAlignment.End => half - far - after - length / 2,
                _ => (near - far + before - after) / 2,
            };
            Place(child.Rect, m_crossAxis, Direction(m_crossAxis) * middle, length);
        }
    }

    float OuterLength(ChildLayout child, int axis) => Measure(child, axis) + Sum(child.Margins, axis);

    float InnerLength(int axis) => Rect.Size[axis] - Sum(Padding, axis);

    float SpacingOf(int count) => Spacing * Math.Max(count - 1, 0);

    static float Sum(Edges edges, int axis) => edges.Sum[axis];

    /// <summary>Columns run from the top down, against the axis.</summary>
    static int Direction(int axis) => axis == 0 ? 1 : -1;

    /// <summary>The edges at the start and at the end of a line.</summary>
    static (float Near, float Far) Ends(Edges edges, int axis) => axis == 0 ? (edges.Left, edges.Right) : (edges.Top, edges.Bottom);
}
