/*
 * Runs its widths through the base class's pass and, when asked, squeezes children that fit their
 * content. Shrink notes the squeezed ones while widths are assigned; AssignsWidthTo then answers
 * true for them, so the pass lays them out a second time within the new width, before heights and
 * places are settled.
 */
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Layouts;

/// <summary>Children in a row.</summary>
public sealed class HorizontalManualLayoutGroup() : ManualLineLayoutGroup(axis: 0)
{
    const float ShrinkTolerance = 0.01f;

    readonly HashSet<UiRect> m_shrunkChildren = [];

    /// <summary>When the row gets too long, makes the children narrower that can take it, so that a long text breaks instead of pushing out its neighbours.</summary>
    public bool ShrinkToFit { get; set; }

    private protected override void BeginRecalculate() => m_shrunkChildren.Clear();

    private protected override void AssignWidths(IReadOnlyList<ChildLayout> children) => SizeAlong(children);

    private protected override bool AssignsWidthTo(ChildLayout child) => base.AssignsWidthTo(child) || m_shrunkChildren.Contains(child.Rect);

    private protected override void FinishRecalculate(IReadOnlyList<ChildLayout> children)
    {
        SizeAcross(children);
        Place(children);
    }

    private protected override void Shrink(IReadOnlyList<ChildLayout> children, float overflow)
    {
        if (!ShrinkToFit || overflow <= ShrinkTolerance) return;
        var shrinkable = children.Where(c => c.Item is { HorizontalSizing: ManualSizingMode.FitContent, CanShrinkWidth: true }).ToArray();
        var width = shrinkable.Sum(c => Measure(c, 0));
        if (width <= 0) return;
        // Children of 300 and 100 with an overflow of 100 get a share of 0.75, so 225 and 75; a
        // MinWidth may hold one wider.
        var share = Math.Max((width - overflow) / width, 0);
        foreach (var child in shrinkable)
        {
            var cap = child.Item!.ClampWidth(share * child.Rect.Width);
            // The cap outlasts this call because the child's coming Recalculate clamps to it, and
            // would otherwise fit its content again.
            child.Item.WidthCap = cap;
            child.Rect.SetLength(0, cap);
            m_shrunkChildren.Add(child.Rect);
        }
    }
}
