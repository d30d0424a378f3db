namespace Halvane;

/// <summary>
/// Gives text another size. Sizes always refer to the whole text's, also inside each other. Half of what a line needs more is above it, and half below: for
/// headings, a <see cref="LineHeightModifier"/> can put all of it above.
/// </summary>
[GenerateParameters]
public partial class SizeModifier : PooledAttributeModifier<float>
{
    /// <summary>A factor this close to 1 is not seen.</summary>
    const float VisibleChange = 0.001f;

    /// <summary>
    /// In pixels, as a percentage of the text's size, or as a change of it. It knows no em, and takes it for pixels: 1.5 times the text's size is
    /// <c>UnitValue.Percent(150)</c>.
    /// </summary>
    [StateProperty(nameof(MarkTextDirty)), Parameter, Unit("px|%|delta"), Essential] UnitValue size = UnitValue.Absolute(24);

    protected override string AttributeKey => AttributeKeys.Size;
    private protected override AttributeChannel CreateChannel() => new Channel();

    protected override void OnApply(in RangeApplyContext context)
    {
        var wanted = Param.Size.Resolve(this, context);
        var whole = ShapingEm;
        var factor = wanted.unit switch
        {
            UnitKind.Percent => wanted.value / 100,
            UnitKind.Delta => (whole + wanted.value) / whole,
            _ => wanted.value / whole,
        };
        if (factor > 0) attribute!.FillRange(context.Segment.Range, factor);
    }

    /// <summary>Glyphs are shaped in one size and scaled afterwards.</summary>
    sealed class Channel : AttributeChannel<float>
    {
        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            Listen(processor.Shaped, OnShaped, ModifierTurn.Size);
            Listen(generator.onGlyph, OnGlyph, ModifierTurn.Size);
        }

        /// <summary>The lines at hand still count with the old sizes.</summary>
        protected override void OnDeactivate() => StopListening();

        void OnShaped()
        {
            foreach (ref var glyph in buffers!.shapedGlyphs.Span)
                if (ValueAt(glyph.cluster) is > 0 and var factor) glyph.Scale(factor);
        }

        void OnGlyph()
        {
            var generator = Generator;
            if (generator.IsOwnGlyph && CurrentValue is > 0 and var factor && Math.Abs(factor - 1) >= VisibleChange)
                generator.ScaleFace(generator.faceBaseIdx, generator.cursorX, generator.baselineY, factor, 0, 0);
        }
    }
}
