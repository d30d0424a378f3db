namespace Halvane;

/// <summary>Indents text from where its range opens, through every line that begins in it. Indents add up.</summary>
[GenerateParameters]
public partial class IndentModifier : PooledAttributeModifier<float>
{
    /// <summary>What the character before a range that opens in the middle of a line is widened by.</summary>
    const string MidLineBumpKey = "indent.midLineBump";

    /// <summary>A percentage is one of the box's width.</summary>
    [StateProperty(nameof(MarkTextDirty)), Parameter, Unit("px|em|%"), Essential] UnitValue indent = UnitValue.Em(1);

    protected override string AttributeKey => MidLineBumpKey;
    private protected override AttributeChannel CreateChannel() => new Channel();

    protected override void OnApply(in RangeApplyContext context)
    {
        var (amount, range) = (ResolveToShapingUnits(Param.Indent.Resolve(this, context)), Buffers!.Clip(context.Segment.Range));
        if (amount == 0) return;
        ((Channel)SharedChannel!).Indent(range, amount);
        if (range.start > 0 && range.start < Buffers.codepoints.count && !UnicodeData.IsMandatoryBreakChar(Buffers.codepoints[range.start - 1]))
            attribute!.WritableSpan()[range.start - 1] += amount;
    }

    float ResolveToShapingUnits(UnitValue value)
    {
        if (value.unit != UnitKind.Percent) return value.ResolvePx(ShapingEm);
        var (width, scale) = (Owner!.Rect.Rect.Width, Buffers!.GetGlyphScale(Owner.CurrentFontSize));
        return TextProcessSettings.IsUnbounded(width) ? 0 : value.value / 100 * width / (scale > 0 ? scale : 1);
    }

    sealed class Channel : AttributeChannel<float>
    {
        PooledBuffer<(TextRange Range, float Amount)> applied;

        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator) => Listen(processor.Shaped, OnShaped, ModifierTurn.Indent);
        protected override void OnRelease() => applied.Return();

        public void Indent(TextRange range, float amount)
        {
            buffers!.PrepareStartMargins();
            AddToMargins(range, amount);
            applied.Add((range, amount));
        }

        /// <summary>Ranges may be applied again to margins that still hold them.</summary>
        protected override void OnBeginCycle()
        {
            foreach (var (range, amount) in applied.Span) AddToMargins(range, -amount);
            applied.FakeClear();
            attribute.ClearAll();
        }

        void AddToMargins(TextRange range, float amount)
        {
            for (var i = range.start; i < Math.Min(range.End, buffers!.startMargins.count); i++) buffers.startMargins[i] += amount;
        }

        void OnShaped()
        {
            foreach (ref var glyph in buffers!.shapedGlyphs.Span)
            {
                if (ValueAt(glyph.cluster) is not (not 0 and var bump)) continue;
                glyph.advanceX += bump;
                attribute[glyph.cluster] = 0;
            }
        }
    }
}
