namespace Halvane;

enum WordCharClass : byte { Word, Whitespace, Punctuation }

/// <summary>
/// The word, line and paragraph around a place of a processed text, in its rendered code points. An empty text answers 0. A secret is one word:
/// nobody is to learn where its words end.
/// </summary>
static class SelectionWordBreak
{
    public static WordCharClass Classify(int codepoint)
    {
        if (codepoint is '\t' or '\n' or '\r' or ' ' or 0x200B) return WordCharClass.Whitespace;
        if (codepoint <= '~') return char.IsAsciiLetterOrDigit((char)codepoint) || codepoint == '_' ? WordCharClass.Word : WordCharClass.Punctuation;

        // These are written without spaces: all of a run counts as words.
        if (UnicodeData.Provider.GetScript(codepoint) is UnicodeScript.Thai or UnicodeScript.Lao or UnicodeScript.Myanmar or UnicodeScript.Khmer
            or UnicodeScript.Hiragana or UnicodeScript.Katakana or UnicodeScript.Han) return WordCharClass.Word;
        return UnicodeData.Provider.GetGeneralCategory(codepoint) switch
        {
            <= GeneralCategory.Pc => WordCharClass.Word,
            GeneralCategory.Zs or GeneralCategory.Zl or GeneralCategory.Zp => WordCharClass.Whitespace,
            _ => WordCharClass.Punctuation,
        };
    }

    /// <summary>Where the word before a place begins, over any white space in between.</summary>
    public static int FindWordBoundaryPrevious(GlyphoraBase? text, int codepoint)
    {
        var codepoints = CodepointsOf(text);
        if (codepoints.IsEmpty || codepoint < 1 || text!.IsMasked) return 0;
        var boundaries = GetWordBoundaries(text!);
        var place = Math.Min(codepoint, codepoints.Length);
        while (place > 0 && IsWhitespace(codepoints[place - 1])) place = PreviousBoundary(boundaries, place);
        return PreviousBoundary(boundaries, place);
    }

    /// <summary>Where the next word begins, or the text ends.</summary>
    public static int FindWordBoundaryNext(GlyphoraBase? text, int codepoint)
    {
        var codepoints = CodepointsOf(text);
        if (codepoints.IsEmpty || codepoint >= codepoints.Length || text!.IsMasked) return codepoints.Length;
        var boundaries = GetWordBoundaries(text!);
        var place = Math.Max(codepoint, 0);
        do place = NextBoundary(boundaries, place);
        while (place < codepoints.Length && IsWhitespace(codepoints[place]));
        return place;
    }

    /// <summary>Whatever lies between two boundaries there: a word, a run of spaces, a mark.</summary>
    public static (int Start, int End) GetWordRange(GlyphoraBase? text, int codepoint)
    {
        var count = CodepointsOf(text).Length;
        if (count == 0) return default;
        if (text!.IsMasked) return (0, count);
        var boundaries = GetWordBoundaries(text!);
        var place = Math.Clamp(codepoint, 0, count - 1);
        return (PreviousBoundary(boundaries, place + 1), NextBoundary(boundaries, place));
    }

    /// <summary>The line as it is laid out, with its break.</summary>
    public static (int Start, int End) GetLineRange(GlyphoraBase? text, int codepoint)
    {
        if (text?.Buffers is not { codepoints.count: > 0, lines.count: > 0 } buffers) return default;
        var range = buffers.lines[SelectionHitTest.FindLineAtCodepoint(codepoint, buffers.lines.Span)].range;
        return (range.start, range.End);
    }

    /// <summary>Without its break. A place on a break belongs to the paragraph that it ends.</summary>
    public static (int Start, int End) GetParagraphRange(GlyphoraBase? text, int codepoint)
    {
        var codepoints = CodepointsOf(text);
        var start = Math.Clamp(codepoint, 0, codepoints.Length);
        var end = start;
        while (start > 0 && !UnicodeData.IsMandatoryBreakChar(codepoints[start - 1])) start--;
        while (end < codepoints.Length && !UnicodeData.IsMandatoryBreakChar(codepoints[end])) end++;
        return (start, end);
    }

    /// <summary>The last place before this one whose flag is set, or 0.</summary>
    public static int PreviousBoundary(ReadOnlySpan<bool> flags, int place) => Math.Max(0, flags[..Math.Min(place, flags.Length)].LastIndexOf(true));

    /// <summary>The first place behind this one whose flag is set, or the last place.</summary>
    public static int NextBoundary(ReadOnlySpan<bool> flags, int place) =>
        place + 1 < flags.Length && flags[(place + 1)..].IndexOf(true) is >= 0 and var found ? place + 1 + found : flags.Length - 1;

    static bool IsWhitespace(int codepoint) => Classify(codepoint) is WordCharClass.Whitespace;

    static ReadOnlySpan<int> CodepointsOf(GlyphoraBase? text) => text?.Buffers is { } buffers ? buffers.codepoints.Span : default;

    static ReadOnlySpan<bool> GetWordBoundaries(GlyphoraBase text) => text.Buffers!.wordBoundaries.count == text.Buffers.codepoints.count + 1
        ? text.Buffers.wordBoundaries.Span
        : throw new InvalidOperationException("Word boundaries are unavailable for processed text.");
}
