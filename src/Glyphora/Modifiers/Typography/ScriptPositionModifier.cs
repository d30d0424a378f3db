/*
 * Marks characters as raised or lowered and decides for each whether the font's own glyph or a
 * shrunken one is shown. OnApply marks them as synthetic. Before shaping, OnSpelled changes that
 * to native where the primary font has a fitting glyph, and requests the font feature. Only those
 * still synthetic are scaled by OnShaped and then drawn smaller and shifted by OnGlyph.
 */
namespace Halvane;

/// <summary>Raises or lowers text: with the font's own glyphs where it has some, else by drawing the usual ones smaller.</summary>
[GenerateParameters]
public partial class ScriptPositionModifier : PooledAttributeModifier<sbyte>
{
    public enum Placement { Super, Sub }

    /// <summary>
    /// The sign tells raised from lowered, which FormOf and OnShaped rely on, and 0 means neither.
    /// </summary>
    const sbyte NativeSuper = 1, NativeSub = -1, SynthSuper = 2, SynthSub = -2;

    // For fonts that don't say, in em.
    const float DefaultScale = 0.7f, DefaultRise = 0.35f, DefaultDrop = 0.12f;

    static readonly byte supsFeature = FontFeatureRegistry.Register("sups"), subsFeature = FontFeatureRegistry.Register("subs");

    [StateProperty(nameof(MarkTextDirty)), Parameter(Parser = nameof(ParseMode)), Essential] Placement mode;

    protected override string AttributeKey => AttributeKeys.ScriptPosition;
    private protected override AttributeChannel CreateChannel() => new Channel();

    /// <summary>
    /// An unknown token yields Super but returns false.
    /// </summary>
    static bool ParseMode(ReadOnlySpan<char> token, out Placement value)
    {
        value = token.Equals("sub", StringComparison.OrdinalIgnoreCase) ? Placement.Sub : Placement.Super;
        return value == Placement.Sub || token.Equals("sup", StringComparison.OrdinalIgnoreCase) || token.Equals("super", StringComparison.OrdinalIgnoreCase);
    }

    static float GetScale(GlyphoraFont.Core? font, bool isSuper)
    {
        if (font is null) return DefaultScale;
        var face = font.FaceInfo;
        // A font that gives only one of the two sizes lends it to the other. A size of 650 in an
        // em of 1000 gives 0.65, while one of 0 or of the whole em or more gives the default.
        var (own, other) = isSuper ? (face.superscriptSize, face.subscriptSize) : (face.subscriptSize, face.superscriptSize);
        var size = own > 0 ? own : other;
        return size >= 1 && size < face.unitsPerEm ? (float)size / face.unitsPerEm : DefaultScale;
    }

    /// <param name="position">What a modifier has written for the letter.</param>
    /// <param name="font">The letter's.</param>
    /// <param name="unit">The font's unit, in that of the result.</param>
    internal static LetterForm FormOf(sbyte position, GlyphoraFont.Core font, float unit)
    {
        // Native glyphs are already small and in place, so they must not be scaled or moved again.
        if (position is not (SynthSuper or SynthSub)) return new(1, 0);
        var isSuper = position > 0;
        var offset = isSuper ? font.FaceInfo.superscriptOffset : font.FaceInfo.subscriptOffset;
        // In an em of 1000 the defaults are 350 up and 120 down. The offset stays positive until
        // the sign is applied below.
        if (offset <= 0) offset = (int)(font.UnitsPerEm * (isSuper ? DefaultRise : DefaultDrop));
        return new(GetScale(font, isSuper), unit * (isSuper ? offset : -offset));
    }

    /// <summary>A text that is shaped has its glyphs already.</summary>
    protected override void OnApply(in RangeApplyContext context)
    {
        // Marking again would turn native values back into synthetic ones, and OnGlyph would then
        // shrink the font's own small glyphs.
        if (Owner!.TextProcessor is { HasValidFirstPassData: true }) return;
        attribute!.FillRange(context.Segment.Range, Param.Mode.Resolve(this, context) == Placement.Super ? SynthSuper : SynthSub);
    }

    sealed class Channel : AttributeChannel<sbyte>
    {
        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            Listen(processor.Spelled, OnSpelled, ModifierTurn.SpellScript);
            Listen(processor.Shaped, OnShaped, ModifierTurn.Script);
            Listen(generator.onGlyph, OnGlyph, ModifierTurn.Script);
        }

        void OnSpelled()
        {
            var font = glyphora!.FontProvider?.PrimaryFont;
            var (hasSuper, hasSub) = (Shaper.HasSupsFeature(font), Shaper.HasSubsFeature(font));
            // The choice is made per character, so one range can mix native digits with synthetic
            // letters. Without either feature the loop ends at once.
            for (var i = 0; i < attribute.Count && (hasSuper || hasSub); i++)
            {
                var codepoint = buffers!.codepoints[i];
                if (attribute[i] == SynthSuper && hasSuper && Shaper.HasSupsForCodepoint(font, codepoint)) Take(NativeSuper, supsFeature);
                else if (attribute[i] == SynthSub && hasSub && Shaper.HasSubsForCodepoint(font, codepoint)) Take(NativeSub, subsFeature);

                void Take(sbyte native, byte feature)
                {
                    attribute[i] = native;
                    buffers.AddFontFeatures(new(i, 1), feature);
                }
            }
        }

        void OnShaped()
        {
            // Going by runs gives the font that really shaped the glyph, which may be another than
            // the primary one. Its size decides the factor, as it does in OnGlyph, so width and
            // picture agree.
            foreach (ref readonly var run in buffers!.shapedRuns.Span)
            {
                var font = glyphora!.FontProvider!.GetFont(run.fontId);
                foreach (ref var glyph in buffers.shapedGlyphs.Span.Slice(run.glyphStart, run.glyphCount))
                    if (ValueAt(glyph.cluster) is (SynthSuper or SynthSub) and var value) glyph.Scale(GetScale(font, value > 0));
            }
        }

        void OnGlyph()
        {
            var generator = Generator;
            if (!generator.IsOwnGlyph || CurrentValue is not (SynthSuper or SynthSub)) return;
            var form = FormOf(CurrentValue, generator.font!, glyphora!.FontProvider!.MetricScale(generator.font!, generator.FontSize));
            // The corners are scaled around the pen position on the baseline, then moved by the
            // rise, which is negative for lowered text.
            generator.ScaleFace(generator.faceBaseIdx, generator.cursorX, generator.baselineY, form.Scale, form.Rise, 0);
        }
    }
}
