/*
 * Gives lines their alignment in two steps. While ranges are applied, OnApply resolves the three
 * parameters and stores them with the lines' range in the inherited list; when the processor then
 * resolves a line's style, OnResolveLineStyle copies them from there into each line that a range
 * overlaps. The spacing and scaling limits are not parameters of a range: they are read from the
 * modifier itself, so its ranges share them.
 */
namespace Halvane;

/// <summary>Aligns or justifies the lines that its ranges touch.</summary>
[GenerateParameters]
public partial class AlignmentModifier : RangeListModifier<AlignmentModifier.Range>
{
    [StateProperty(nameof(MarkPositionsDirty)), Parameter, Essential] HorizontalAlignment align;
    [StateProperty(nameof(MarkPositionsDirty)), Parameter] TextJustify justify;
    [StateProperty(nameof(MarkPositionsDirty)), Parameter] LastLineAlignment lastLine;

    // What justification may spend, in this order and in percent: of the spaces, of the em, of the glyphs.
    [StateProperty(nameof(MarkPositionsDirty))] float wordSpacingMin = 80;
    [StateProperty(nameof(MarkPositionsDirty))] float wordSpacingMax = 133;
    [StateProperty(nameof(MarkPositionsDirty))] float characterSpacingMin;
    [StateProperty(nameof(MarkPositionsDirty))] float characterSpacingMax;
    [StateProperty(nameof(MarkPositionsDirty))] float glyphScalingMin = 100;
    /// <summary>
    /// With both limits at 100 the line gets 1 and 1, which leaves glyph scaling no room.
    /// </summary>
    [StateProperty(nameof(MarkPositionsDirty))] float glyphScalingMax = 100;

    public readonly record struct Range(TextRange Text, HorizontalAlignment Align, TextJustify Justify, LastLineAlignment LastLine);

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator) =>
        Listen(processor.OnResolveLineStyle, OnResolveLineStyle);

    protected override void OnApply(in RangeApplyContext context) => ranges.Add(
        new(context.LineRange, Param.Align.Resolve(this, context), Param.Justify.Resolve(this, context), Param.LastLine.Resolve(this, context)));

    void OnResolveLineStyle(ref LineStyleContext line)
    {
        // The loop goes on after a match, so where two ranges touch one line, the later in the
        // list overwrites the earlier.
        foreach (var range in ranges.Span)
        {
            // A line that no range touches keeps the style it came with, limits included.
            if (!range.Text.Overlaps(line.startCluster, line.endCluster)) continue;
            (_, line.alignment, line.justify, line.lastLine) = range;
            (line.wordSpaceMin, line.wordSpaceMax) = (wordSpacingMin / 100, wordSpacingMax / 100);
            (line.characterSpaceMin, line.characterSpaceMax) = (characterSpacingMin / 100, characterSpacingMax / 100);
            (line.glyphScaleMin, line.glyphScaleMax) = (glyphScalingMin / 100, glyphScalingMax / 100);
        }
    }
}
