/*
 * Gives a column its widths in one step and, in the finishing step, its heights and then its
 * children's places.
 */
namespace Zarnock.Game.Ui.Layouts;

/// <summary>Children in a column, from the top down.</summary>
public sealed class VerticalManualLayoutGroup() : ManualLineLayoutGroup(axis: 1)
{
    private protected override void AssignWidths(IReadOnlyList<ChildLayout> children) => SizeAcross(children);

    private protected override void FinishRecalculate(IReadOnlyList<ChildLayout> children)
    {
        SizeAlong(children);
        Place(children);
    }
}
