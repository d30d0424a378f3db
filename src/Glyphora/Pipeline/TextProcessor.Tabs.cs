namespace Halvane;

// Tabs reach to the next of the stops, which all lines have at the same places: so a pasted sheet has columns. They are measured when everybody else
// has changed the letters before them.
partial class TextProcessor
{
    /// <summary>In spaces of the text's first font, as in a browser.</summary>
    const int SpacesPerStop = 8;

    /// <summary>Widens the tabs. What is wrapped goes on counting from the line before.</summary>
    void SetTabs()
    {
        var codepoints = (ReadOnlySpan<int>)buffers.codepoints.Span;
        if (!codepoints.Contains(UnicodeData.Tab) || fonts.Provider.PrimaryFont is not { FaceInfo.tabWidth: > 0 and var units }) return;
        var space = units * Shaper.ComputeShapeParams(fonts.Provider, fonts.Provider.PrimaryFontId, out _, out _);
        var widths = buffers.cpWidths.Span;
        for (int at = 0, length; (length = codepoints[at..].IndexOf(UnicodeData.Tab)) >= 0;)
        {
            var start = at + length;
            while (start > at && buffers.breakOpportunities[start] != LineBreakType.Mandatory) start--;
            var pen = 0f;
            for (at = start; at < codepoints.Length && (at == start || buffers.breakOpportunities[at] != LineBreakType.Mandatory); at++)
            {
                if (codepoints[at] == UnicodeData.Tab) SetWidth(at, WidthOfTab(pen, space));
                pen += widths[at];
            }
        }
    }

    /// <summary>To the next stop that is not so close that the words on both sides would touch.</summary>
    static float WidthOfTab(float pen, float space) => (MathF.Floor((pen / space + 0.5f) / SpacesPerStop) + 1) * SpacesPerStop * space - pen;

    void SetWidth(int codepoint, float width)
    {
        if (buffers.FindGlyph(codepoint, out _) is not (>= 0 and var glyph)) return;
        buffers.shapedRuns[buffers.FindRun(codepoint)].width += width - buffers.shapedGlyphs[glyph].advanceX;
        buffers.shapedGlyphs[glyph].advanceX = buffers.cpWidths[codepoint] = width;
    }
}
