namespace Halvane;

/// <summary>Shows small letters as small capitals: the font's own, or else its capitals drawn smaller.</summary>
public class SmallCapsModifier : PooledAttributeModifier<byte>
{
    internal const float SynthesisScale = 0.8f;

    /// <summary>Marks a letter that was made a capital.</summary>
    internal const byte Synthesis = 2;

    static readonly byte smcpFeature = FontFeatureRegistry.Register("smcp");

    protected override string AttributeKey => AttributeKeys.SmallCaps;
    private protected override AttributeChannel CreateChannel() => new Channel();

    protected override void OnApply(in RangeApplyContext context)
    {
        var range = context.Segment.Range;
        if (Shaper.HasSmcpFeature(Owner!.FontProvider?.PrimaryFont))
        {
            Buffers!.AddFontFeatures(range, smcpFeature);
            return;
        }
        var marks = attribute!.WritableSpan(range);
        var letters = Buffers!.codepoints.Span.Slice(range.start, range.length);
        for (var i = 0; i < letters.Length; i++)
        {
            var capital = UnicodeData.GetSimpleUppercase(letters[i]);
            if (capital != letters[i]) (letters[i], marks[i]) = (capital, Synthesis);
        }
    }

    sealed class Channel : AttributeChannel<byte>
    {
        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            Listen(processor.Shaped, OnShaped, ModifierTurn.SmallCaps);
            Listen(generator.onGlyph, OnGlyph, ModifierTurn.SmallCaps);
        }

        void OnShaped()
        {
            foreach (ref var glyph in buffers!.shapedGlyphs.Span)
                if (ValueAt(glyph.cluster) == Synthesis) glyph.advanceX *= SynthesisScale;
        }

        void OnGlyph()
        {
            var generator = Generator;
            if (generator.IsOwnGlyph && CurrentValue == Synthesis)
                generator.ScaleFace(generator.faceBaseIdx, generator.cursorX, generator.baselineY, SynthesisScale, 0, 0);
        }
    }
}
