/*
 * Marks ranges with one byte per character that holds the italic mode or slant, then leans the
 * glyphs that got no italic face. OnApply writes the byte, and the nested Channel reads it at
 * three stages. After shaping it reserves line width for the overhang, after line breaking it
 * gives that overhang to the line ends, and during mesh generation it shifts the corners of the
 * glyph. The measuring and the drawing both go through IsLeant, Shear and HalfXHeight, so a change
 * to these moves the reserved room and the picture together.
 */
namespace Halvane;

/// <summary>Makes text italic, with an italic face if the font's family in the text's <see cref="GlyphoraBase.FontStack"/> has one: see <see cref="BoldModifier"/>.</summary>
[GenerateParameters]
public partial class ItalicModifier : PooledAttributeModifier<byte>
{
    /// <summary>
    /// With the bias these limits become 3 and 203, so a slant fits into a byte and 0 stays free
    /// for characters that aren't italic.
    /// </summary>
    public const int MinSlant = -100, MaxSlant = 100;

    /// <summary>A slant is written as itself plus this, above the other modes.</summary>
    const int SlantBias = 103;

    [StateProperty(nameof(ApplyStyleChange)), Parameter(Parser = nameof(ParseStyle), Invalidate = nameof(MarkTextDirty)), Essential]
    [Variant("Auto|Slant=int:30|Font slant=f|Real only=r", Discriminator = nameof(ItalicStyle.mode))] ItalicStyle style;

    /// <summary>
    /// Both setters replace the whole style, so a change reaches ApplyStyleChange with the other
    /// half kept.
    /// </summary>
    public ItalicMode Mode { get => style.mode; set => Style = new(value, style.slant); }
    public int Slant { get => style.slant; set => Style = new(style.mode, value); }

    protected override string AttributeKey => AttributeKeys.Italic;
    private protected override AttributeChannel CreateChannel() => new Channel();

    /// <summary>
    /// It accepts whatever it is given: "12.6" becomes a slant of 13, and a token that is neither a
    /// letter code nor a number falls back to Auto.
    /// </summary>
    static bool ParseStyle(ReadOnlySpan<char> token, out ItalicStyle value)
    {
        value = ItalicStyle.FromToken(token);
        return true;
    }

    /// <summary>
    /// A slant of 30 is written as 133, and one of 150 is first clamped to 100 and written as 203.
    /// Shear takes the bias off again.
    /// </summary>
    internal static byte Encode(ItalicStyle style) => style.mode switch
    {
        ItalicMode.Auto => FontStyleEncoding.ItalicAuto,
        ItalicMode.FontSlant => FontStyleEncoding.ItalicFakeUsesFontSlant,
        ItalicMode.RealOnly => FontStyleEncoding.ItalicRealOnly,
        _ => (byte)(Math.Clamp(style.slant, MinSlant, MaxSlant) + SlantBias),
    };

    /// <summary>How far the glyphs lean for each unit of height.</summary>
    static float Shear(byte encoded, GlyphoraFont.Core font) =>
        (encoded is FontStyleEncoding.ItalicAuto or FontStyleEncoding.ItalicFakeUsesFontSlant ? font.ItalicStyle : encoded - SlantBias) * 0.01f;

    /// <summary>The height that stays where it is, in font units.</summary>
    static float HalfXHeight(in FaceInfo face) => face.meanLine > 0 ? 0.5f * face.meanLine : 0.35f * face.ascentLine;

    protected override void OnApply(in RangeApplyContext context) => attribute!.FillRange(context.Segment.Range, Encode(Param.Style.Resolve(this, context)));

    /// <summary>Another slant needs no other glyphs.</summary>
    void ApplyStyleChange(ItalicStyle previous, ItalicStyle current)
    {
        // Going from Auto to a slant can exchange the face, so the text is processed anew. Going
        // from 20 to 30 keeps the face.
        if (previous.mode != current.mode) MarkTextDirty(default);
        else MarkMeshDirty(default);
    }

    /// <summary>Leans the glyphs for which there is no italic face, and keeps them inside the lines.</summary>
    sealed class Channel : AttributeChannel<byte>
    {
        /// <summary>
        /// Found once after shaping and kept for the line breaking that follows, so that text
        /// without italics skips the measuring.
        /// </summary>
        bool hasSlant;

        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            Listen(processor.Shaped, OnShaped);
            Listen(processor.LinesBroken, OnLinesBroken);
            Listen(generator.onGlyph, OnGlyph, ModifierTurn.Slant);
        }

        /// <summary>Lines must be so much narrower that their ends don't lean out of the box.</summary>
        void OnShaped()
        {
            // A value other than 0 only says that italic was asked for. Whether a glyph really
            // leans is left to IsLeant, since a real italic face may have been found.
            hasSlant = attribute.Count > 0 && attribute.buffer.data.AsSpan(0, attribute.Count).ContainsAnyExcept((byte)0);
            if (!hasSlant) return;
            var widest = 0f;
            // There are no lines yet, so a paragraph is measured at its two ends as if it were one
            // line. The largest result is reserved for the whole text.
            foreach (ref readonly var paragraph in buffers!.paragraphs.Span)
                widest = Math.Max(widest, Overhang(new(paragraph.cpStart, paragraph.cpCount), (paragraph.baseLevel & 1) != 0, out _));
            if (widest > 0) glyphora!.TextProcessor!.ReserveLineWidth(widest);
        }

        void OnLinesBroken()
        {
            if (!hasSlant) return;
            foreach (ref var line in buffers!.lines.Span)
            {
                if (line.range.length == 0) continue;
                // The part at the start moves the line inwards and the rest widens it: of 5 in all
                // with 2 at the start, the margin grows by 2 and the width by 3.
                var whole = Overhang(line.range, line.IsRtl, out var atStart);
                line.startMargin += atStart;
                line.width += whole - atStart;
            }
        }

        void OnGlyph()
        {
            var generator = Generator;
            var font = generator.font!;
            if (font.IsColor || !IsLeant(generator.currentCluster)) return;
            var shear = Shear(CurrentValue, font);
            // Leaning around half the x-height keeps the middle of small letters in place. With a
            // shear of 0.3, a corner 10 above the pivot moves 3 to the right, and one 10 below it
            // moves 3 to the left.
            var pivot = generator.baselineY
                + generator.currentGlyphScale * generator.fontMetricFactor * HalfXHeight(font.FaceInfo) / font.UnitsPerEm;
            foreach (ref var corner in generator.Vertices.AsSpan(generator.faceBaseIdx, 4)) corner.X += shear * (corner.Y - pivot);
        }

        /// <summary>
        /// The cast to uint also turns away negative clusters, and the count guards against
        /// clusters beyond the realizations.
        /// </summary>
        bool IsLeant(int cluster) =>
            ValueAt(cluster) != 0 && (uint)cluster < (uint)buffers!.fontStyleRealizations.count
            && ((FontStyleRealization)buffers.fontStyleRealizations[cluster] & FontStyleRealization.SyntheticSlant) != 0;

        /// <summary>How far a stretch of text leans out of its own width at both ends together.</summary>
        float Overhang(TextRange range, bool isRtl, out float atStart)
        {
            atStart = 0;
            var end = Math.Min(range.End, buffers!.codepoints.count);
            // The first character that can be measured stands at the start, which is the right
            // side in right-to-left text. Spaces count here, unlike at the end.
            for (var i = range.start; i < end; i++)
            {
                if (IsHidden(i) || !TryMeasure(i, out var left, out var right)) continue;
                atStart = isRtl ? right : left;
                break;
            }
            for (var i = end - 1; i >= range.start; i--)
            {
                // Trailing spaces and tabs are passed over, so the last character before them
                // decides how far the end leans out.
                if (buffers.codepoints[i] is ' ' or '\t' || IsHidden(i) || !TryMeasure(i, out var left, out var right)) continue;
                return atStart + (isRtl ? left : right);
            }
            return atStart;
        }

        bool IsHidden(int cluster) => glyphora!.TextProcessor!.IsClusterHiddenFromLayout(cluster);

        /// <summary>How far a character leans out of its own width. False for one without any: its neighbour then stands at the edge.</summary>
        bool TryMeasure(int cluster, out float left, out float right)
        {
            left = right = 0;
            // True with both values at 0 ends the search: something stands at the edge but doesn't
            // lean out. That holds for characters without a glyph and for colour fonts too.
            if (buffers!.FindGlyph(cluster, out var fontId) is not (>= 0 and var index)) return true;
            ref readonly var glyph = ref buffers!.shapedGlyphs[index];
            var provider = glyphora!.FontProvider!;
            if (provider.GetFont(fontId) is not { IsColor: false } font) return true;
            // A space has no ink but an advance, so it counts as the edge. A glyph with neither
            // lets the search go on.
            if (glyph.glyphId == ShapedGlyph.NoGlyph || !Shaper.TryGetGlyphInk(font, (uint)glyph.glyphId, out var ink)) return glyph.advanceX != 0;
            if (!IsLeant(cluster)) return true;

            var size = buffers.shapingFontSize;
            // Ink comes in font units and needs the scale, with size, small caps and script
            // position included. The glyph's offset and advance are used as they are.
            var (scale, shear) = (provider.MetricScale(font, size) * LetterForm.At(cluster, buffers, provider, fontId, size).Scale, Shear(attribute[cluster], font));
            var (inkLeft, inkRight) = (glyph.offsetX + scale * ink.xBearing, glyph.offsetX + scale * (ink.xBearing + ink.width));
            var (top, bottom, pivot) = (scale * ink.yBearing, scale * (ink.yBearing + ink.height), scale * HalfXHeight(font.FaceInfo));
            // Leaning to the right, the bottom reaches furthest left and the top furthest right.
            // Leaning to the left, it is the reverse.
            var (low, high) = shear > 0 ? (bottom, top) : (top, bottom);
            // Only what the slant adds counts, not ink that stuck out before. If ink starts at -1
            // and the slant moves its low end by -3, it reaches out by 4, of which 3 are new.
            left = Math.Max(0, Math.Max(0, -(inkLeft + shear * (low - pivot))) - Math.Max(0, -inkLeft));
            right = Math.Max(0, Math.Max(0, inkRight + shear * (high - pivot) - glyph.advanceX) - Math.Max(0, inkRight - glyph.advanceX));
            return true;
        }
    }
}
