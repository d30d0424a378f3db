namespace Zarnock.Engine.UI;

/// <summary>
/// Says by hand how much room a node takes in its parent's layout, or that it takes none. What isn't said is -1, and left to the text or picture on the node.
/// </summary>
public sealed class LayoutElement : UiComponent, ILayoutElement, ILayoutIgnorer
{
    LayoutLength m_width = new(), m_height = new();
    int m_priority = 1;
    bool m_ignoresLayout;

    public float MinWidth { get => m_width.Min; set => Change(ref m_width, m_width with { Min = value }); }
    public float PreferredWidth { get => m_width.Preferred; set => Change(ref m_width, m_width with { Preferred = value }); }
    public float FlexibleWidth { get => m_width.Flexible; set => Change(ref m_width, m_width with { Flexible = value }); }
    public float MinHeight { get => m_height.Min; set => Change(ref m_height, m_height with { Min = value }); }
    public float PreferredHeight { get => m_height.Preferred; set => Change(ref m_height, m_height with { Preferred = value }); }
    public float FlexibleHeight { get => m_height.Flexible; set => Change(ref m_height, m_height with { Flexible = value }); }
    public int LayoutPriority { get => m_priority; set => Change(ref m_priority, value); }
    public bool IgnoresLayout { get => m_ignoresLayout; set => Change(ref m_ignoresLayout, value); }

    public void MeasureLayout(int axis) { }

    public LayoutLength GetLayoutLength(int axis) => axis == 0 ? m_width : m_height;

    protected override void OnEnabled() => Layout.Mark(Rect);
    protected override void OnDisabled() => Layout.Mark(Rect);

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsActiveAndEnabled) Layout.Mark(Rect);
    }
}
