namespace Zarnock.Engine.UI;

/// <summary>
/// Sets its children one after the other. They keep their own sizes unless the group controls them: then each gets what it prefers,
/// less when room is short, and the spare room is shared out by flexibility. Who takes of that also gives way first, as a text does beside its button.
/// </summary>
public abstract class LineLayout(int direction) : LayoutGroup
{
    float m_spacing;
    bool m_controlsWidth, m_controlsHeight, m_expandsWidth, m_expandsHeight, m_usesScale, m_isReversed;

    public float Spacing { get => m_spacing; set => Change(ref m_spacing, value); }
    public bool ControlsWidth { get => m_controlsWidth; set => Change(ref m_controlsWidth, value); }
    public bool ControlsHeight { get => m_controlsHeight; set => Change(ref m_controlsHeight, value); }

    /// <summary>Shares spare room out evenly, also among children that did not ask for it.</summary>
    public bool ExpandsWidth { get => m_expandsWidth; set => Change(ref m_expandsWidth, value); }
    public bool ExpandsHeight { get => m_expandsHeight; set => Change(ref m_expandsHeight, value); }

    /// <summary>Counts scaled children as large as they look.</summary>
    public bool UsesScale { get => m_usesScale; set => Change(ref m_usesScale, value); }
    public bool IsReversed { get => m_isReversed; set => Change(ref m_isReversed, value); }

    protected override LayoutLength MeasureItems(int axis)
    {
        var padding = Padding.Sum[axis];
        var (min, preferred, flexible) = (0f, 0f, 0f);
        foreach (var item in Items)
        {
            var length = LengthOf(item, axis);
            if (axis == direction)
            {
                min += length.Min + m_spacing;
                preferred += length.Preferred + m_spacing;
                flexible += length.Flexible;
            }
            else
            {
                min = Math.Max(min, length.Min);
                preferred = Math.Max(preferred, length.Preferred);
                flexible = Math.Max(flexible, length.Flexible);
            }
        }
        if (axis == direction && Items.Count > 0) (min, preferred) = (min - m_spacing, preferred - m_spacing);
        return new(min + padding, Math.Max(min, preferred) + padding, flexible);
    }

    public override void ArrangeLayout(int axis)
    {
        if (axis == direction) ArrangeAlong(axis);
        else ArrangeAcross(axis);
    }

    void ArrangeAlong(int axis)
    {
        var needs = GetLayoutLength(axis);
        var room = Rect.Size[axis];
        var spare = room - needs.Preferred;
        var (flexibleEase, fixedEase) = EaseIn(axis, -spare);
        var share = spare > 0 && needs.Flexible > 0 ? spare / needs.Flexible : 0;
        var at = share > 0 ? StartOf(axis, room - Padding.Sum[axis]) : StartOf(axis, needs.Preferred - Padding.Sum[axis]);
        if (spare < 0) at = axis == 0 ? Padding.Left : Padding.Top;

        for (var i = 0; i < Items.Count; i++)
        {
            var item = Items[m_isReversed ? Items.Count - 1 - i : i];
            var need = LengthOf(item, axis);
            var (scale, taken) = (ScaleOf(item, axis), need.Min + (need.Preferred - need.Min) * (need.Flexible > 0 ? flexibleEase : fixedEase) + need.Flexible * share);
            if (Controls(axis)) PlaceItem(item, axis, at, taken / scale, scale);
            else PlaceItem(item, axis, at + (taken - item.Size[axis] * scale) * AlignmentOn(axis), null, scale);
            at += taken + m_spacing;
        }
    }

    /// <summary>How far the flexible children and the others keep what they prefer beyond their least, 0 to 1, where so much room is missing.</summary>
    (float Flexible, float Fixed) EaseIn(int axis, float missing)
    {
        if (missing <= 0) return (1, 1);
        var (flexible, rigid) = (0f, 0f);
        foreach (var item in Items)
        {
            var need = LengthOf(item, axis);
            var give = Math.Max(0, need.Preferred - need.Min);
            if (need.Flexible > 0) flexible += give;
            else rigid += give;
        }
        return (Kept(flexible, missing), Kept(rigid, missing - flexible));

        static float Kept(float give, float missing) => give > 0 ? Math.Clamp((give - missing) / give, 0, 1) : 1;
    }

    void ArrangeAcross(int axis)
    {
        var room = Rect.Size[axis] - Padding.Sum[axis];
        foreach (var item in Items)
        {
            var (need, scale) = (LengthOf(item, axis), ScaleOf(item, axis));
            var length = Math.Clamp(room, need.Min, Math.Max(need.Min, need.Flexible > 0 ? room : need.Preferred));
            var start = StartOf(axis, length);
            if (Controls(axis)) PlaceItem(item, axis, start, length / scale, scale);
            else PlaceItem(item, axis, start + (length - item.Size[axis] * scale) * AlignmentOn(axis), null, scale);
        }
    }

    /// <summary>What a child needs, as it looks in this group.</summary>
    LayoutLength LengthOf(UiRect item, int axis)
    {
        var scale = ScaleOf(item, axis);
        var expands = axis == 0 ? m_expandsWidth : m_expandsHeight;
        if (!Controls(axis))
        {
            var own = item.Size[axis] * scale;
            return new(own, own, expands ? 1 : 0);
        }
        var flexible = Layout.FlexibleLength(item, axis);
        return new(Layout.MinLength(item, axis) * scale, Layout.PreferredLength(item, axis) * scale, expands ? Math.Max(flexible, 1) : flexible);
    }

    bool Controls(int axis) => axis == 0 ? m_controlsWidth : m_controlsHeight;

    float AlignmentOn(int axis) => axis == 0 ? Alignment.X : 1 - Alignment.Y;

    float ScaleOf(UiRect item, int axis)
    {
        if (!m_usesScale) return 1;
        var scale = axis == 0 ? item.Node.LocalScale.X : item.Node.LocalScale.Y;
        return scale == 0 ? 1 : scale;
    }
}

/// <summary>From left to right.</summary>
public sealed class RowLayout() : LineLayout(direction: 0);

/// <summary>From top to bottom.</summary>
public sealed class ColumnLayout() : LineLayout(direction: 1);
