namespace Halvane;

// What modifiers cut out of a laid out text loses its width and its line ends until the mesh is made. Several may cut, one after the other; all of it
// comes back at once.
partial class GlyphoraBuffers
{
    PooledBuffer<float> uncutAdvances;
    PooledBuffer<int> suppressedBreaks;

    /// <summary>The bits of what is cut out of the layout at hand.</summary>
    public byte CutBits => uncutAdvances.count > 0 ? HiddenClusterBits.Ellipsis : (byte)0;

    /// <summary>Whether a character is cut out of the layout at hand.</summary>
    public bool IsCut(int codepoint) => HiddenClusterBits.IsHidden(hiddenClusters.Span, codepoint, CutBits);

    /// <summary>What is seen of a line. What was cut from its ends has no say in how it looks.</summary>
    public TextRange WithoutCuts(TextRange line)
    {
        var (start, end) = (line.start, line.End);
        while (end > start && IsCut(end - 1)) end--;
        while (end > start && IsCut(start)) start++;
        return end > start ? TextRange.Between(start, end) : line;
    }

    /// <summary>Whether the glyph is as wide as it was shaped: neither cut out nor followed by dots.</summary>
    public bool HasOwnAdvance(int glyph) => uncutAdvances.count == 0 || uncutAdvances[glyph] == shapedGlyphs[glyph].advanceX;

    /// <summary>For who is about to take advances away.</summary>
    public void KeepAdvances()
    {
        if (uncutAdvances.count > 0) return;
        foreach (ref readonly var glyph in shapedGlyphs.Span) uncutAdvances.Add(glyph.advanceX);
    }

    /// <summary>Has no line end at a place where one must.</summary>
    public void SuppressBreak(int codepoint)
    {
        breakOpportunities[codepoint] = LineBreakType.Optional;
        suppressedBreaks.Add(codepoint);
    }

    /// <summary>Gives back all that was cut out. False when nothing was.</summary>
    public bool RestoreCuts()
    {
        foreach (var codepoint in suppressedBreaks.Span) breakOpportunities[codepoint] = LineBreakType.Mandatory;
        suppressedBreaks.FakeClear();
        if (uncutAdvances.count == 0) return false;
        for (var i = 0; i < uncutAdvances.count; i++) shapedGlyphs[i].advanceX = uncutAdvances[i];
        uncutAdvances.FakeClear();
        RecomputeRunWidths();
        return true;
    }
}
