namespace Halvane;

/// <summary>
/// Where two texts differ, widened to whole words and some unchanged ones on both sides: a stretch of one left-to-right run that can be worked
/// on alone. No rule of Unicode about boundaries looks across a space between two letters, but for the one that is ruled out here.
/// </summary>
/// <param name="Paragraph">Its paragraph.</param>
/// <param name="Run">Its shaped run.</param>
/// <param name="Start">Its first code point.</param>
/// <param name="Removed">Its length in the old text.</param>
/// <param name="Added">Its length in the new one.</param>
/// <param name="CutsAtStart">It starts after a space, not with its paragraph.</param>
/// <param name="CutsAtEnd">It ends before a space, not with its paragraph.</param>
readonly record struct TextEdit(int Paragraph, int Run, int Start, int Removed, int Added, bool CutsAtStart, bool CutsAtEnd)
{
    /// <summary>So many unchanged characters at least stand at a cut. The outer half of them must keep their glyphs.</summary>
    const int Margin = 8;

    /// <summary>How far the text after it moves.</summary>
    public int Shift => Added - Removed;

    /// <summary>The buffers hold the new characters, and everything else of the old ones.</summary>
    public static bool TryFind(ReadOnlySpan<int> before, GlyphoraBuffers buffers, out TextEdit edit)
    {
        edit = default;
        var after = (ReadOnlySpan<int>)buffers.codepoints.Span;
        var shift = after.Length - before.Length;
        var from = before.CommonPrefixLength(after);
        var to = before.Length - CommonSuffixLength(before[from..], after[from..]);
        if (from == to && shift == 0) return false;

        var runIndex = 0;
        while (runIndex < buffers.shapedRuns.count && buffers.shapedRuns[runIndex].range.End < to) runIndex++;
        if (runIndex == buffers.shapedRuns.count || buffers.shapedRuns[runIndex].range is var run && run.start > from) return false;
        var paragraphIndex = 0;
        while (buffers.paragraphs[paragraphIndex].CpEnd <= run.start) paragraphIndex++;
        var paragraph = buffers.paragraphs[paragraphIndex];

        var start = Math.Max(run.start, from - Margin);
        while (start > run.start && !PartsWords(before, buffers.graphemeBreaks.Span, start - 1)) start--;
        var end = Math.Min(run.End, to + Margin);
        while (end < run.End && !PartsWords(before, buffers.graphemeBreaks.Span, end)) end++;
        edit = new(paragraphIndex, runIndex, start, end - start, end - start + shift, CutsAtStart: start > run.start, CutsAtEnd: end < run.End);

        return edit.Added is > 0 and < RunItemizer.LongInvisibleRow
            && (edit.CutsAtStart || start == paragraph.cpStart)
            && (edit.CutsAtEnd || end == before.Length || end == paragraph.CpEnd - 1 && before[end] == '\n')
            && !buffers.bidiLevels.Span.Slice(paragraph.cpStart, paragraph.cpCount).ContainsAnyExcept((byte)0)
            && !after[start..(paragraph.CpEnd + shift)].Contains(UnicodeData.Tab) // as wide as the text before it leaves room
            && !HasParagraphSeparator(after.Slice(start, edit.Added))
            && !LineBreakRules.LooksFarAhead(after[paragraph.cpStart..(start + edit.Added)], UnicodeData.Provider.Tables);
    }

    static int CommonSuffixLength(ReadOnlySpan<int> a, ReadOnlySpan<int> b)
    {
        const int Block = 64;
        var (length, most) = (0, Math.Min(a.Length, b.Length));
        while (length + Block <= most && a[^(length + Block)..^length].SequenceEqual(b[^(length + Block)..^length])) length += Block;
        while (length < most && a[^(length + 1)] == b[^(length + 1)]) length++;
        return length;
    }

    static bool PartsWords(ReadOnlySpan<int> text, ReadOnlySpan<bool> graphemeBreaks, int at) =>
        text[at] == ' ' && at > 0 && at + 1 < text.Length && IsLetter(text[at - 1]) && IsLetter(text[at + 1]) && graphemeBreaks[at] && graphemeBreaks[at + 1];

    static bool IsLetter(int codepoint) => UnicodeData.GetGeneralCategory(codepoint) is GeneralCategory.Lu or GeneralCategory.Ll or GeneralCategory.Lo;

    static bool HasParagraphSeparator(ReadOnlySpan<int> text)
    {
        foreach (var codepoint in text)
            if (UnicodeData.Provider.GetBidiClass(codepoint) == BidiClass.ParagraphSeparator) return true;
        return false;
    }

    /// <summary>Whether the stretch, shaped alone, has the glyphs at its cuts that it had inside its run: only then does it fit in again.</summary>
    public bool KeepsItsEdges(ReadOnlySpan<ShapedGlyph> before, ReadOnlySpan<ShapedGlyph> after)
    {
        const int Compared = Margin / 2;
        if (before.Length < Compared || after.Length < Compared) return !CutsAtStart && !CutsAtEnd;
        return (!CutsAtStart || AreAlike(before[..Compared], after[..Compared], 0)) && (!CutsAtEnd || AreAlike(before[^Compared..], after[^Compared..], Shift));
    }

    static bool AreAlike(ReadOnlySpan<ShapedGlyph> before, ReadOnlySpan<ShapedGlyph> after, int shift)
    {
        for (var i = 0; i < before.Length; i++)
        {
            var (a, b) = (before[i], after[i]);
            if ((a.glyphId, a.cluster + shift, a.advanceX, a.advanceY, a.offsetX, a.offsetY)
                != (b.glyphId, b.cluster, b.advanceX, b.advanceY, b.offsetX, b.offsetY)) return false;
        }
        return true;
    }
}
