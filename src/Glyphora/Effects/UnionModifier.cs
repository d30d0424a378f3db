/*
 * Marks the glyph entries of a styled range with 1, clamping both ends so a range beyond the
 * buffer fills nothing.
 */
namespace Halvane;

[TypeGroup("Appearance", 9), TypeDescription("Draws overlapping letters as one shape.")]
public sealed partial class UnionModifier : BaseModifier
{
    protected override void OnApply(in RangeApplyContext context)
    {
        var united = Buffers!.PrepareUnitedGlyphs();
        var range = context.Segment.Range;
        united[Math.Min(range.start, united.Length)..Math.Min(range.End, united.Length)].Fill(1);
    }
}
