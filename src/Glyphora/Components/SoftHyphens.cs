namespace Halvane;

/// <summary>A soft hyphen is seen where a line ends at it, and nowhere else.</summary>
static class SoftHyphens
{
    /// <summary>Adds them to the glyphs of the coming mesh.</summary>
    public static void Draw(GlyphoraBase text)
    {
        var (buffers, fonts, size) = (text.Buffers!, text.FontProvider!, text.CurrentFontSize);
        foreach (ref readonly var line in buffers.lines.Span)
        {
            var place = line.range.End - 1;
            if (line.range.length == 0 || line.endedByMandatoryBreak || place + 1 >= buffers.codepoints.count || buffers.codepoints[place] != UnicodeData.SoftHyphen) continue;
            PositionedGlyph? before = null;
            foreach (ref readonly var glyph in buffers.positionedGlyphs.Span.Slice(line.glyphStart, line.glyphCount))
                if (glyph.cluster < place && glyph.cluster >= (before?.cluster ?? 0)) before = glyph;
            if (before is not { } letter || HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, letter.cluster, byte.MaxValue)
                || !buffers.TryResolveInjectedGlyph(fonts, UnicodeData.Hyphen, letter.cluster, size, out var hyphen)) continue;

            var form = LetterForm.At(letter.cluster, buffers, fonts, letter.fontId, size);
            var x = buffers.IsRtlLevelAt(letter.cluster) ? letter.left - hyphen.Advance * form.Scale : letter.right;
            buffers.AddVirtualGlyph(hyphen, letter with { cluster = place }, x, buffers.PenOf(letter, size).Y - form.Rise, form.Scale);
        }
    }
}
