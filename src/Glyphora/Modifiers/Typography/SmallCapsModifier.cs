/*
 * Works in three stages that share one byte per letter. Applying marks the range as Wanted; once
 * the text is spelled, each such letter gets the font's smcp feature, or becomes a capital marked
 * Synthesis. After shaping, Synthesis glyphs are scaled, and their drawn faces are scaled by the
 * same factor. The stages must run in that order, since the later ones act only on marks that the
 * first has changed.
 */
namespace Halvane;

/// <summary>Shows small letters as small capitals: the font's own, or else its capitals drawn smaller.</summary>
public class SmallCapsModifier : PooledAttributeModifier<byte>
{
    internal const float SynthesisScale = 0.8f;

    const byte Wanted = 1;

    /// <summary>Marks a letter that was made a capital.</summary>
    internal const byte Synthesis = 2;

    static readonly byte smcpFeature = FontFeatureRegistry.Register("smcp");

    protected override string AttributeKey => AttributeKeys.SmallCaps;
    private protected override AttributeChannel CreateChannel() => new Channel();

    /// <summary>A text that is shaped has its letters already.</summary>
    protected override void OnApply(in RangeApplyContext context)
    {
        // Filling again here would turn Synthesis marks back into Wanted, and capitals already
        // substituted would lose their scaling.
        if (Owner!.TextProcessor is not { HasValidFirstPassData: true }) attribute!.FillRange(context.Segment.Range, Wanted);
    }

    sealed class Channel : AttributeChannel<byte>
    {
        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            Listen(processor.Spelled, OnSpelled, ModifierTurn.SpellSmallCaps);
            Listen(processor.Shaped, OnShaped, ModifierTurn.SmallCaps);
            Listen(generator.onGlyph, OnGlyph, ModifierTurn.SmallCaps);
        }

        void OnSpelled()
        {
            var letters = buffers!.codepoints.Span;
            var hasOwn = Shaper.HasSmcpFeature(glyphora!.FontProvider?.PrimaryFont);
            for (var i = 0; i < Math.Min(letters.Length, attribute.Count); i++)
            {
                if (attribute[i] != Wanted) continue;
                // The mark stays Wanted, so the font's own small capitals are not scaled
                // afterwards. A letter without a different simple capital, such as a digit, keeps
                // its mark and full size too.
                if (hasOwn) buffers.AddFontFeatures(new(i, 1), smcpFeature);
                else if (UnicodeData.GetSimpleUppercase(letters[i]) is var capital && capital != letters[i]) (letters[i], attribute[i]) = (capital, Synthesis);
            }
        }

        void OnShaped()
        {
            foreach (ref var glyph in buffers!.shapedGlyphs.Span)
                if (ValueAt(glyph.cluster) == Synthesis) glyph.Scale(SynthesisScale);
        }

        void OnGlyph()
        {
            var generator = Generator;
            if (generator.IsOwnGlyph && CurrentValue == Synthesis)
                generator.ScaleFace(generator.faceBaseIdx, generator.cursorX, generator.baselineY, SynthesisScale, 0, 0);
        }
    }
}
