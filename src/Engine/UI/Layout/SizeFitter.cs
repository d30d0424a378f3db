namespace Zarnock.Engine.UI;

public enum SizeFit
{
    None,
    Min,
    Preferred,
}

/// <summary>Makes a rectangle as large as its content: a text, an image or a group on the same node.</summary>
public sealed class SizeFitter : UiComponent, ILayoutFitter
{
    SizeFit m_width, m_height;

    public SizeFit Width { get => m_width; set => Change(ref m_width, value); }
    public SizeFit Height { get => m_height; set => Change(ref m_height, value); }

    public void FitLayout(int axis)
    {
        var fit = axis == 0 ? m_width : m_height;
        if (fit == SizeFit.None) return;
        Rect.SetLength(axis, fit == SizeFit.Min ? Layout.MinLength(Rect, axis) : Layout.PreferredLength(Rect, axis));
    }

    protected override void OnEnabled() => Layout.Mark(Rect);

    void Change(ref SizeFit field, SizeFit value)
    {
        if (field == value) return;
        field = value;
        if (IsActiveAndEnabled) Layout.Mark(Rect);
    }
}
