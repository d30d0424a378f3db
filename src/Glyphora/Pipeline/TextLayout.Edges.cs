/*
 * Turns the edge settings into distances from the font's metrics. Run first takes
 * ComputeTrimAmount off the height of the lines, then calls ComputeTextStartY, which reads that
 * Height, and last puts the first baseline below it by OverEdgeOffset. The two switches over
 * overEdge must stay in step: the offset is the ascender less what is trimmed above.
 */
namespace Halvane;

// Where the box of a text begins and ends above and below its lines.
partial struct TextLayout
{
    /// <summary>How much the box is lower than the lines; below 0 when it is higher.</summary>
    public static float ComputeTrimAmount(
        in FontLineMetrics font, in LayoutSettings settings, float firstLineHeight, float lastLineHeight, bool startsWithBlock, bool endsWithBlock)
    {
        // With ascender 10, a cap height of 7 trims 3. Half-leading is negative because it makes
        // the box higher. A block at this end has no letters to trim to.
        var over = startsWithBlock ? 0 : settings.overEdge switch
        {
            TextOverEdge.CapHeight => TrimTo(font.CapHeight, font),
            TextOverEdge.XHeight => TrimTo(font.XHeight, font),
            TextOverEdge.Text => TrimTo(font.TypoAscent, font),
            TextOverEdge.HalfLeading => -LeadingAbove(font, settings.leadingDistribution, firstLineHeight),
            _ => 0,
        };
        // Descenders are below 0: with -3, Baseline trims 3, and Text with a TypoDescent of -2
        // trims -2 + 3 = 1.
        var under = endsWithBlock ? 0 : settings.underEdge switch
        {
            TextUnderEdge.Baseline => -font.Descender,
            TextUnderEdge.Text => font.TypoDescent < 0 ? font.TypoDescent - font.Descender : 0,
            TextUnderEdge.HalfLeading => -LeadingBelow(font, settings.leadingDistribution, lastLineHeight),
            _ => 0,
        };
        return over + under;
    }

    /// <summary>
    /// A font without this height trims nothing, just as OverEdgeOffset then falls back to the
    /// ascent.
    /// </summary>
    static float TrimTo(float height, in FontLineMetrics font) => height > 0 ? font.Ascender - height : 0;

    static float LeadingAbove(in FontLineMetrics font, LeadingDistribution distribution, float lineHeight) =>
        Leading(font, lineHeight) * distribution switch { LeadingDistribution.LeadingAbove => 1, LeadingDistribution.LeadingBelow => 0, _ => 0.5f };

    static float LeadingBelow(in FontLineMetrics font, LeadingDistribution distribution, float lineHeight) =>
        Leading(font, lineHeight) * distribution switch { LeadingDistribution.LeadingAbove => 0, LeadingDistribution.LeadingBelow => 1, _ => 0.5f };

    /// <summary>
    /// Line height 20 with ascender 10 and descender -3 leaves 7, by default 3.5 on each side. A
    /// line lower than its letters has no leading rather than a negative one.
    /// </summary>
    static float Leading(in FontLineMetrics font, float lineHeight) => Math.Max(0, lineHeight - (font.Ascender - font.Descender));

    /// <summary>From the top of the box to the first baseline.</summary>
    readonly float OverEdgeOffset()
    {
        var height = settings.overEdge switch
        {
            TextOverEdge.CapHeight => font.CapHeight,
            TextOverEdge.XHeight => font.XHeight,
            TextOverEdge.Text => font.TypoAscent,
            TextOverEdge.HalfLeading => ascent + LeadingAbove(font with { Ascender = ascent }, settings.leadingDistribution, EffectiveFirstLineHeight),
            _ => ascent,
        };
        return height > 0 ? height : ascent;
    }

    readonly float ComputeTextStartY()
    {
        if (TextProcessSettings.IsUnbounded(settings.maxHeight)) return 0;
        // Below 0 when the text is too high: 140 in a box of 100 gives -40, so Bottom starts at
        // -40 and Middle at -20 before its shift.
        var free = settings.maxHeight - Height;
        // For Middle, cap height 8, ascender 10 and descender -3 shift the text down by (8 - 10 +
        // 3) / 2 = 0.5.
        return settings.verticalAlignment switch
        {
            VerticalAlignment.Middle => free * 0.5f + CapitalsShift(),
            VerticalAlignment.Bottom => free,
            _ => 0,
        };
    }

    /// <summary>Brings the capitals, not the whole line, to the middle.</summary>
    readonly float CapitalsShift() =>
        settings.overEdge == TextOverEdge.Ascent && font.CapHeight > 0 ? (font.CapHeight - font.Ascender - font.Descender) * 0.5f : 0;
}
