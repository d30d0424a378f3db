using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Layouts;

/// <summary>
/// Places its children. Those that size themselves do so first; then the group decides widths, lets the children that it gave one lay
/// themselves out within, and at last decides heights and places.
/// </summary>
public abstract class ManualLayoutGroup : ManualLayoutItem, IManualLayoutRebuilder
{
    /// <summary>Room kept free inside the edges.</summary>
    public Edges Padding { get; set; }

    /// <summary>Counts scaled children as if they were not.</summary>
    public bool IgnoreChildScale { get; set; }

    /// <summary>This group's turn when the container rebuilds many; the lower the sooner.</summary>
    public int Order { get; set; }

    [Inject(Optional = true)] IManualLayoutsContainer? LayoutsContainer { get; set; }

    public override bool CanShrinkWidth => true;

    public override void Recalculate()
    {
        var children = GetChildren().ConvertAll(rect => new ChildLayout(rect, ItemOf(rect)));
        foreach (var child in children) child.Item?.WidthCap = null;
        BeginRecalculate();
        foreach (var child in children)
            if (!AssignsWidthTo(child)) child.Item?.Recalculate();
        AssignWidths(children);
        foreach (var child in children)
            if (AssignsWidthTo(child)) child.Item?.Recalculate();
        FinishRecalculate(children);
        RaiseRebuilt();
    }

    public void Rebuild() => Recalculate();

    protected override void OnAwake() => LayoutsContainer?.RegisterBuilder(this);

    protected override void OnDestroyed() => LayoutsContainer?.UnregisterBuilder(this);

    private protected virtual void BeginRecalculate() { }

    private protected abstract void AssignWidths(IReadOnlyList<ChildLayout> children);

    private protected abstract void FinishRecalculate(IReadOnlyList<ChildLayout> children);

    /// <summary>Whether the group decides the width of a child, which then lays itself out within.</summary>
    private protected virtual bool AssignsWidthTo(ChildLayout child) => child.Grows(0);

    /// <summary>The length that a child takes up, without its margins.</summary>
    private protected float Measure(ChildLayout child, int axis)
    {
        var scale = child.Rect.Node.LocalScale;
        return child.Rect.Size[axis] * (IgnoreChildScale ? 1 : axis == 0 ? scale.X : scale.Y);
    }

    /// <summary>Hangs a child on the middle of the group, as long as it was.</summary>
    private protected static void Center(UiRect rect, int axis)
    {
        var length = rect.Size[axis];
        var (min, max) = (rect.AnchorMin, rect.AnchorMax);
        if (min[axis] == 0.5f && max[axis] == 0.5f) return;
        min[axis] = max[axis] = 0.5f;
        (rect.AnchorMin, rect.AnchorMax) = (min, max);
        rect.SetLength(axis, length);
    }

    /// <summary>Puts the middle of a child so far from the middle of the group.</summary>
    private protected static void Place(UiRect rect, int axis, float middle, float length)
    {
        var position = rect.AnchoredPosition;
        position[axis] = middle + length * (rect.Pivot[axis] - 0.5f);
        rect.AnchoredPosition = position;
    }

    private protected readonly record struct ChildLayout(UiRect Rect, ManualLayoutItem? Item)
    {
        public Edges Margins => Item?.Margins ?? default;

        public bool Grows(int axis) => Item?.Sizing(axis) == ManualSizingMode.Grow;

        public void SetLength(int axis, float length) => Rect.SetLength(axis, Item?.Clamp(axis, Math.Max(length, 0)) ?? Math.Max(length, 0));
    }
}
