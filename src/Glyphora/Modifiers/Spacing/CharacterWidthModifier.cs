/*
 * Gives characters a common advance, so that they stand in cells of equal width. OnApply writes
 * the wanted cell width, or NaN for "measure it", over the range. After shaping, the channel
 * gathers the widest advance of each cluster, MeasureSpans turns these into cell widths, and each
 * glyph is given its cell's width and moved to the middle. The channel keeps its buffer between
 * passes and returns it on release.
 */
namespace Halvane;

/// <summary>Sets characters in the middle of cells of one width.</summary>
[GenerateParameters]
public partial class CharacterWidthModifier : PooledAttributeModifier<float>
{
    /// <summary>Stands for the width of the widest neighbour.</summary>
    const float Measured = float.NaN;

    /// <summary>0, or "auto" in markup: as wide as the widest glyph.</summary>
    [StateProperty(nameof(MarkTextDirty)), Parameter(Parser = nameof(ParseWidth)), Unit("px|em"), Essential] UnitValue width;

    protected override string AttributeKey => AttributeKeys.CharacterWidth;
    private protected override AttributeChannel CreateChannel() => new Channel();

    static bool ParseWidth(ReadOnlySpan<char> token, out UnitValue value)
    {
        // "auto" succeeds with the default value, whose zero OnApply turns into Measured.
        value = default;
        return token.Equals("auto", StringComparison.OrdinalIgnoreCase) || ParameterReader.TryParseUnit(token, UnitKind.Absolute, out value.value, out value.unit);
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        // Zero and negative widths become NaN, because 0 in the attribute already means that no
        // cell is set.
        attribute!.FillRange(context.Segment.Range, Param.Width.Resolve(this, context).ResolvePx(ShapingEm) is > 0 and var cell ? cell : Measured);
        Buffers!.SeparateLetters(context.Segment.Range);
    }

    sealed class Channel : AttributeChannel<float>
    {
        PooledBuffer<float> cells;

        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator) => Listen(processor.Shaped, OnShaped, ModifierTurn.Cell);
        protected override void OnRelease() => cells.Return();

        void OnShaped()
        {
            if (attribute.Count == 0) return;
            var glyphs = buffers!.shapedGlyphs.Span;
            cells.SetCount(attribute.Count);
            cells.Span.Clear();
            // Several glyphs may share a cluster, so the widest of them counts.
            foreach (ref readonly var glyph in glyphs) cells[glyph.cluster] = Math.Max(cells[glyph.cluster], glyph.advanceX);
            MeasureSpans();
            // Zero advances are left alone, so marks get no cell of their own. An advance of 12 in
            // a cell of 20 is shifted by 4.
            for (var i = 0; i < glyphs.Length; i++)
                if (glyphs[i] is { advanceX: not 0 and var advance, cluster: var cluster } && cells[cluster] is > 0 and var cell)
                    buffers.SetAdvance(i, cell, shift: (cell - advance) / 2);
        }

        /// <summary>From the widths of the glyphs to those of their cells.</summary>
        void MeasureSpans()
        {
            // Neighbouring NaN entries form one span with one width, and any other value ends it.
            // Attributes NaN, NaN, 0, 30 over widths 8, 12, 9, 10 give cells 12, 12, 0, 30.
            for (var start = 0; start < cells.count;)
            {
                var (end, widest) = (start, 0f);
                for (; end < cells.count && float.IsNaN(attribute[end]); end++) widest = Math.Max(widest, cells[end]);
                cells.Span[start..end].Fill(widest);
                if (end < cells.count) cells[end] = attribute[end];
                start = end + 1;
            }
        }
    }
}
