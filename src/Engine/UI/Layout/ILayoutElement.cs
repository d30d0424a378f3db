namespace Zarnock.Engine.UI;

/// <summary>
/// Tells a layout how much room it needs. Axis 0 is the width, 1 the height; widths are measured and given out before heights,
/// so that a height may depend on the width.
/// </summary>
public interface ILayoutElement
{
    /// <summary>Of several elements on one node, the one with the highest priority that has an opinion decides.</summary>
    int LayoutPriority => 0;

    /// <summary>Takes stock, children first, before anybody asks for the length.</summary>
    void MeasureLayout(int axis);

    LayoutLength GetLayoutLength(int axis);
}

/// <summary>Sizes its own rectangle once all that it depends on is measured, and before a group above looks at it.</summary>
public interface ILayoutFitter
{
    void FitLayout(int axis);
}

/// <summary>Arranges the children of its node, parents before children. What they need is therefore its own concern too.</summary>
public interface ILayoutGroup : ILayoutElement
{
    void ArrangeLayout(int axis);
}

/// <summary>Lets a child stay where it is, whatever its parent arranges.</summary>
public interface ILayoutIgnorer
{
    bool IgnoresLayout { get; }
}
