namespace Halvane;

// Filling a line: first by wider or narrower spaces, then by room between the characters, then by the glyphs themselves.
partial struct TextLayout
{
    /// <summary>A line this close to its width is left as it is.</summary>
    const float JustifyTolerance = 0.01f;

    /// <summary>What is done to a line.</summary>
    struct Justification
    {
        /// <summary>The white space that ends the line, from here on, stays as it is.</summary>
        public int end;
        public float perSeparator, perBoundary, glyphFactor;

        /// <summary>How much wider the line becomes.</summary>
        public float applied;

        public static Justification None => new() { glyphFactor = 1 };

        public readonly bool ChangesAnything => glyphFactor != 1 || applied != 0;
    }

    /// <summary>What a line has that can be made wider.</summary>
    struct JustifyOpportunities
    {
        public int separators, boundaries;
        public float separatorAdvance, advance;
    }

    readonly Justification Justify(in TextLine line, in LineStyleContext style, float gap)
    {
        if (Math.Abs(gap) <= JustifyTolerance || style.justify == TextJustify.None) return Justification.None;
        var end = FirstTrailingWhitespace(line);
        var found = FindOpportunities(line, end);
        var betweenWords = style.justify == TextJustify.InterWord || style.justify == TextJustify.Auto && found.separators > 0;
        if (found.separators == 0 && (betweenWords || found.boundaries == 0)) return Justification.None;
        return Distribute(gap, betweenWords, found, style) with { end = end };
    }

    readonly int FirstTrailingWhitespace(in TextLine line)
    {
        var end = line.range.End;
        for (var i = end - 1; i >= line.range.start; i--)
        {
            if (IsHidden(i)) continue;
            if (!LineBreakInput.IsHangingWhitespace(buffers.codepoints[i])) break;
            end = i;
        }
        return end;
    }

    readonly JustifyOpportunities FindOpportunities(in TextLine line, int end)
    {
        var found = new JustifyOpportunities();
        var previousCluster = -1;
        foreach (ref readonly var run in buffers.orderedRuns.Span.Slice(line.runStart, line.runCount))
            foreach (ref readonly var glyph in buffers.shapedGlyphs.Span.Slice(run.glyphStart, run.glyphCount))
            {
                if (glyph.cluster >= end || IsHidden(glyph.cluster) || buffers.IsCut(glyph.cluster)) continue;
                var advance = glyph.advanceX * glyphScale;
                found.advance += advance;
                if (previousCluster >= 0 && glyph.cluster != previousCluster) found.boundaries++;
                if (IsWordSeparator(glyph.cluster))
                {
                    found.separators++;
                    found.separatorAdvance += advance;
                }
                previousCluster = glyph.cluster;
            }
        return found;
    }

    readonly bool IsWordSeparator(int cluster) => UnicodeData.IsJustifiableWordSeparator(buffers.codepoints[cluster]);

    /// <summary>A line that is too long is made shorter as far as the limits allow; one that is too short is always filled.</summary>
    readonly Justification Distribute(float gap, bool betweenWords, in JustifyOpportunities found, in LineStyleContext limits)
    {
        var grows = gap > 0;
        var rest = Math.Abs(gap);
        float word = 0, character = 0, glyph = 0;
        if (betweenWords) word = Take(found.separatorAdvance * (grows ? limits.wordSpaceMax - 1 : 1 - limits.wordSpaceMin));
        if (limits.justify != TextJustify.InterWord)
        {
            character = Take(found.boundaries * FontSize * (grows ? limits.characterSpaceMax : -limits.characterSpaceMin));
            glyph = Take(found.advance * (grows ? limits.glyphScaleMax - 1 : 1 - limits.glyphScaleMin));
        }
        if (grows)
        {
            if (betweenWords || found.boundaries == 0) word += rest;
            else character += rest;
        }

        var sign = grows ? 1 : -1;
        return new()
        {
            perSeparator = word > 0 ? sign * word / found.separators : 0,
            perBoundary = character > 0 ? sign * character / found.boundaries : 0,
            glyphFactor = glyph > 0 ? 1 + sign * glyph / found.advance : 1,
            applied = sign * (word + character + glyph),
        };

        float Take(float capacity)
        {
            var taken = Math.Clamp(capacity, 0, rest);
            rest -= taken;
            return taken;
        }
    }

    /// <summary>Has the glyphs of a cluster drawn wider or narrower; returns the factor.</summary>
    readonly float StretchGlyph(int cluster, float factor)
    {
        // Scales that only justification needs are made when the first glyph does.
        if (buffers.glyphXScales.count == 0) buffers.PrepareGlyphXScales().Clear();
        buffers.glyphXScales[cluster] = factor * GlyphScaleOfFit;
        return factor;
    }
}
