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

    /// <summary>A range opens in the middle of a line and is indented by a share of the box: another width shapes the text anew.</summary>
    bool hasGapOfBox;

    protected override void OnEnable()
    {
        base.OnEnable();
        Owner!.RectWidthChanged += OnRectWidthChanged;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (Owner is not null) Owner.RectWidthChanged -= OnRectWidthChanged;
    }

    protected override void BeforeApply()
    {
        base.BeforeApply();
        hasGapOfBox = false;
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var (amount, range) = (Param.Indent.Resolve(this, context), Buffers!.Clip(context.Segment.Range));
        if (amount.value == 0) return;
        var isShare = amount.unit == UnitKind.Percent;
        ((Channel)SharedChannel!).Indent(context.LineRange, isShare ? 0 : amount.ResolvePx(ShapingEm), isShare ? amount.value / 100 : 0);
        if (range.start == 0 || range.start >= Buffers.codepoints.count || UnicodeData.IsMandatoryBreakChar(Buffers.codepoints[range.start - 1])) return;
        hasGapOfBox |= isShare;
        attribute!.WritableSpan()[range.start - 1] += isShare ? GapOfBox(amount.value / 100) : amount.ResolvePx(ShapingEm);
    }

    float GapOfBox(float share) => Owner is not { IsAttached: true } text || TextProcessSettings.IsUnbounded(text.Rect.Rect.Width) ? 0 : share * text.Rect.Rect.Width;

    void OnRectWidthChanged()
    {
        if (hasGapOfBox) Owner!.SetDirty(GlyphoraDirty.Text);
    }

    sealed class Channel : AttributeChannel<float>
    {
        /// <summary>What the margins hold of each range. That of a share follows the box.</summary>
        PooledBuffer<(TextRange Range, float Amount, float Share)> applied;

        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            Listen(processor.Shaped, OnShaped, ModifierTurn.Indent);
            Listen(processor.BreakingLines, OnBreakingLines);
            Listen(processor.LinesBroken, OnLinesBroken);
        }

        protected override void OnRelease() => applied.Return();

        public void Indent(TextRange range, float amount, float share)
        {
            buffers!.PrepareStartMargins();
            // The lines may stay as they are, with this indent.
            if (share != 0) amount = ShareOfBox(share);
            AddToMargins(range, amount);
            applied.Add((range, amount, share));
        }

        /// <summary>Ranges may be applied again to margins that still hold them.</summary>
        protected override void OnBeginCycle()
        {
            foreach (var (range, amount, _) in applied.Span) AddToMargins(range, -amount);
            applied.FakeClear();
            attribute.ClearAll();
        }

        float ShareOfBox(float share) => glyphora!.TextProcessor?.CurrentBoxWidth is { } box && float.IsFinite(box) ? share * box : 0;

        void AddToMargins(TextRange range, float amount)
        {
            for (var i = range.start; i < Math.Min(range.End, buffers!.startMargins.count); i++) buffers.startMargins[i] += amount;
        }

        void OnShaped()
        {
            // New lines are to come. Until then, who sets margins doesn't see what follows the box.
            foreach (ref var range in applied.Span)
                if (range.Share != 0) SetAmount(ref range, 0);

            for (var i = 0; i < attribute.Count; i++)
            {
                if (attribute[i] == 0) continue;
                // The character may be an accent, or another that has no glyph of its own.
                if (buffers!.FindGlyph(i, out _) is >= 0 and var glyph) buffers.SetAdvance(glyph, buffers.shapedGlyphs[glyph].advanceX + attribute[i]);
                attribute[i] = 0;
            }
        }

        void OnBreakingLines()
        {
            foreach (ref var range in applied.Span)
                if (range.Share != 0) SetAmount(ref range, ShareOfBox(range.Share));
        }

        /// <summary>An empty line at the end has no character that could have a margin.</summary>
        void OnLinesBroken()
        {
            if (buffers!.lines.Span is not [.., { range.length: 0, frame: < 0 }]) return;
            ref var last = ref buffers.lines[buffers.lines.count - 1];
            last.startMargin = 0;
            foreach (ref readonly var indent in applied.Span)
                if (indent.Range.End > last.range.start) last.startMargin += indent.Amount;
        }

        void SetAmount(ref (TextRange Range, float Amount, float Share) range, float amount)
        {
            AddToMargins(range.Range, amount - range.Amount);
            range.Amount = amount;
        }
    }
}
