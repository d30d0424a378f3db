using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Layouts;

/// <summary>
/// Takes part in the game's own layout, which runs only when somebody asks for it: whoever changes what a screen holds calls
/// <see cref="Recalculate"/> on the group around it.
/// </summary>
public class ManualLayoutItem : UiComponent
{
    /// <summary>A node with this tag is passed over by the layout around it.</summary>
    public const string IgnoreLayoutTag = "IgnoreLayout";

    /// <summary>Raised at the end of every recalculation.</summary>
    public event Action? Rebuilt;

    /// <summary>The layout around this item passes it over.</summary>
    public bool IgnoreLayout { get; set; }

    public ManualSizingMode HorizontalSizing { get; set; }
    public ManualSizingMode VerticalSizing { get; set; }

    /// <summary>This item's part of the free room, compared to the others that grow.</summary>
    public float FlexibleWidth { get; set; } = 1;
    public float FlexibleHeight { get; set; } = 1;

    public float? MinWidth { get; set; }
    public float? MaxWidth { get; set; }
    public float? MinHeight { get; set; }
    public float? MaxHeight { get; set; }

    /// <summary>Room that the group around keeps free about the item.</summary>
    public Edges Margins { get; set; }

    /// <summary>The widest that a group which ran out of room lets the item be.</summary>
    public float? WidthCap { get; set => field = value is { } cap ? Math.Max(cap, 0) : null; }

    /// <summary>Whether a group that runs out of room may make the item narrower than it wants to be.</summary>
    public virtual bool CanShrinkWidth => false;

    public float ClampWidth(float width) => Math.Min(Clamp(width, MinWidth, MaxWidth), WidthCap ?? float.PositiveInfinity);

    public float ClampHeight(float height) => Clamp(height, MinHeight, MaxHeight);

    /// <summary>Lays out what lies below, then this item.</summary>
    public virtual void Recalculate()
    {
        var children = GetChildren();
        foreach (var child in children) ItemOf(child)?.Recalculate();
        RecalculateInternal(children);
        RaiseRebuilt();
    }

    /// <summary>The children that take part, in their order.</summary>
    public List<UiRect> GetChildren(bool includeInactive = false)
    {
        var children = new List<UiRect>();
        foreach (var child in Node.Children)
            if (child.Rect is { } rect && (includeInactive || child.ActiveSelf) && child.Tag != IgnoreLayoutTag && ItemOf(rect) is not { IgnoreLayout: true })
                children.Add(rect);
        return children;
    }

    /// <summary>Sizes this item by the children that take part.</summary>
    protected virtual void RecalculateInternal(IReadOnlyList<UiRect> children) { }

    protected void RaiseRebuilt() => Rebuilt?.Invoke();

    protected override void OnParentChanged() => WidthCap = null;

    /// <summary>The sizing on one axis: 0 is the width, 1 the height.</summary>
    internal ManualSizingMode Sizing(int axis) => axis == 0 ? HorizontalSizing : VerticalSizing;

    internal float Flexible(int axis) => Math.Max(axis == 0 ? FlexibleWidth : FlexibleHeight, 0);

    internal float Clamp(int axis, float length) => axis == 0 ? ClampWidth(length) : ClampHeight(length);

    internal static ManualLayoutItem? ItemOf(UiRect rect) => rect.Node.GetComponent<ManualLayoutItem>();

    static float Clamp(float length, float? min, float? max) => Math.Min(Math.Max(length, min ?? float.NegativeInfinity), max ?? float.PositiveInfinity);
}
