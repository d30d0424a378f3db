namespace Halvane;

// How wide the text is, before and after its lines are broken.
partial class TextProcessor
{
    /// <summary>Room that listeners want on every line, as for letters that lean out of it.</summary>
    float lineWidthReserve;

    public void ReserveLineWidth(float width) => lineWidthReserve = Math.Max(lineWidthReserve, width);

    /// <summary>Sums the advances of the glyphs up for each code point, and for each run.</summary>
    public void SumShapedWidths(ref PooledBuffer<float> cpWidths)
    {
        cpWidths.SetCountCleared(buffers.codepoints.count);
        var widths = cpWidths.Span;
        var glyphs = (ReadOnlySpan<ShapedGlyph>)buffers.shapedGlyphs.Span;
        foreach (ref var run in buffers.shapedRuns.Span)
        {
            var width = 0f;
            foreach (ref readonly var glyph in glyphs.Slice(run.glyphStart, run.glyphCount))
            {
                width += glyph.advanceX;
                if ((uint)glyph.cluster < (uint)widths.Length) widths[glyph.cluster] += glyph.advanceX;
            }
            run.width = width;
        }
    }

    /// <summary>The width of the whole text on one line, without the white space at its end.</summary>
    public float GetUnwrappedWidth()
    {
        if (!hasValidFirstPassData) return 0;
        var widths = hidden.Widths;
        var width = 0f;
        foreach (var one in widths) width += one;
        for (var i = widths.Length - 1; i >= 0; i--)
        {
            if (hidden.Hides(i)) continue;
            if (!LineBreakInput.IsHangingWhitespace(buffers.codepoints[i])) break;
            width -= widths[i];
        }
        return width;
    }

    /// <summary>The width of the widest line, when only mandatory breaks end one.</summary>
    public float GetMaxLineWidth(bool measureTrailingWhitespace = false)
    {
        if (!hasValidFirstPassData) return 0;
        buffers.RestoreCuts();
        var input = LineBreakInputOf(buffers.cpWidths.Span) with { HiddenClusters = default, HiddenMask = 0 };
        var width = LineBreaker.ComputeMaxLineWidthAtMandatoryBreaks(input, measureTrailingWhitespace);
        if (blocks.HasAny) width = Math.Max(width, blocks.NaturalWidth(input));
        return width > 0 ? width + lineWidthReserve : GetUnwrappedWidth();
    }

    /// <summary>The width at which the text needs no wrapping, in whole pixels at a font size.</summary>
    public float GetPreferredWidth(float fontSize, bool measureTrailingWhitespace = false) =>
        MathF.Ceiling(GetMaxLineWidth(measureTrailingWhitespace) * buffers.GetGlyphScale(fontSize));

    /// <summary>The least width at which no word is cut, at a font size.</summary>
    public float UnbreakableWidth(float fontSize) => hasValidFirstPassData ? maxUnbreakableDemand * buffers.GetGlyphScale(fontSize) : 0;

    /// <summary>Measures the lines again after the advances of their glyphs were changed.</summary>
    public void UpdateLineWidths()
    {
        ForgetPlainPass();
        var input = LineBreakInputOf(default);
        foreach (ref var line in buffers.lines.Span)
        {
            var width = 0f;
            foreach (ref readonly var run in buffers.orderedRuns.Span.Slice(line.runStart, line.runCount))
                width += hidden.Mask == 0 ? run.width : SumVisible(run, -1);
            line.trailingWhitespace = MeasureTrailingWhitespace(line);
            line.width = width - line.trailingWhitespace + (line.range.length > 0 && input.EndsInHyphen(line.range.End - 1) ? input.HyphenWidth : 0);
        }
        linesBroken?.Invoke();
    }

    /// <summary>The last code point of a line that counts for its width; -1 when none does.</summary>
    public int LastContentCodepoint(in TextLine line)
    {
        for (var i = line.range.End - 1; i >= line.range.start; i--)
            if (!hidden.Hides(i) && !LineBreakInput.IsHangingWhitespace(buffers.codepoints[i])) return i;
        return -1;
    }

    float MeasureTrailingWhitespace(in TextLine line)
    {
        var width = 0f;
        for (var i = line.range.End - 1; i >= line.range.start; i--)
        {
            if (hidden.Hides(i)) continue;
            if (!LineBreakInput.IsHangingWhitespace(buffers.codepoints[i])) break;
            foreach (ref readonly var run in buffers.orderedRuns.Span.Slice(line.runStart, line.runCount))
                if (run.range.Contains(i)) width += SumVisible(run, i);
        }
        return width;
    }

    /// <summary>The visible glyphs of a run: all, or those of one cluster.</summary>
    float SumVisible(in ShapedRun run, int cluster)
    {
        var width = 0f;
        foreach (ref readonly var glyph in buffers.shapedGlyphs.Span.Slice(run.glyphStart, run.glyphCount))
            if ((cluster < 0 || glyph.cluster == cluster) && !hidden.Hides(glyph.cluster)) width += glyph.advanceX;
        return width;
    }
}
