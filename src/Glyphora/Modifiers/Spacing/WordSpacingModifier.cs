/*
 * Adds a resolved extra width to the advance of spaces inside the range. OnApply stores the extra
 * for each code point, and the channel adds it to the shaped glyphs, so line breaking sees the
 * widened spaces. Once lines are broken, the extra of a line's last content character is taken off
 * its width again.
 */
namespace Halvane;

/// <summary>Widens or narrows the spaces between words.</summary>
[GenerateParameters]
public partial class WordSpacingModifier : PooledAttributeModifier<float>
{
    [StateProperty(nameof(MarkTextDirty)), Parameter, Unit("px|em"), Essential] UnitValue spacing = UnitValue.Em(0.25f);

    protected override string AttributeKey => AttributeKeys.WordSpacing;
    private protected override AttributeChannel CreateChannel() => new Channel();

    /// <summary>
    /// Tabs and other Unicode spaces keep their width.
    /// </summary>
    static bool IsWordSeparator(int codepoint) => codepoint is ' ' or '\u00A0';

    protected override void OnApply(in RangeApplyContext context)
    {
        // A zero writes nothing, so a value already set by an overlapping range stays.
        if (Param.Spacing.Resolve(this, context).ResolvePx(ShapingEm) is not 0 and var extra) attribute!.FillRange(context.Segment.Range, extra);
    }

    sealed class Channel : AttributeChannel<float>
    {
        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            Listen(processor.Shaped, OnShaped, ModifierTurn.WordSpacing);
            Listen(processor.LinesBroken, OnLinesBroken, CharacterSpacingModifier.LineWidthOrder);
        }

        float ExtraAt(int cluster) => ValueAt(cluster) is not 0 and var extra && IsWordSeparator(buffers!.codepoints[cluster]) ? extra : 0;

        void OnShaped()
        {
            foreach (ref var glyph in buffers!.shapedGlyphs.Span)
                if (glyph.advanceX != 0) glyph.advanceX += ExtraAt(glyph.cluster);
        }

        /// <summary>A no-break space that ends a line counts with its own width only.</summary>
        void OnLinesBroken()
        {
            foreach (ref var line in buffers!.lines.Span)
            {
                var last = glyphora!.TextProcessor!.LastContentCodepoint(line);
                // The subtraction mirrors what OnShaped added, and ExtraAt gives 0 when the line
                // ends in a letter.
                if (!buffers.IsCut(last)) line.width -= ExtraAt(last);
            }
        }
    }
}
