namespace Halvane;

/// <summary>
/// Tells where the units of a text begin, asked about its places from left to right. Where the text has no lines or words yet, every place
/// begins one.
/// </summary>
ref struct TextUnitWalk
{
    readonly ReadOnlySpan<int> codepoints;
    readonly ReadOnlySpan<bool> wordBoundaries;
    readonly ReadOnlySpan<TextLine> lines;
    readonly int origin;
    int lineCursor;
    bool afterHardBreak;
    bool started;

    /// <param name="unit">The kind of unit.</param>
    /// <param name="codepoints">The part of the text to walk over.</param>
    /// <param name="wordBoundaries">The same part of the text's word boundaries.</param>
    /// <param name="lines">All lines of the text.</param>
    /// <param name="origin">Where the part begins.</param>
    public TextUnitWalk(TextUnit unit, ReadOnlySpan<int> codepoints, ReadOnlySpan<bool> wordBoundaries, ReadOnlySpan<TextLine> lines, int origin)
    {
        var isMissing = unit == TextUnit.Line && lines.IsEmpty || unit == TextUnit.Word && wordBoundaries.Length < codepoints.Length;
        Unit = isMissing ? TextUnit.Cluster : unit;
        this.codepoints = codepoints;
        this.wordBoundaries = wordBoundaries;
        this.lines = lines;
        this.origin = origin;
    }

    public TextUnit Unit { get; }

    public bool Opens(int index)
    {
        if (!started) return true;
        return Unit switch
        {
            TextUnit.Paragraph => afterHardBreak,
            TextUnit.Line => AtLineStart(index + origin),
            TextUnit.Word => wordBoundaries[index] && WordSegmentationProcessor.IsWordCharacter(codepoints[index]),
            _ => true,
        };
    }

    public bool Starts(int index)
    {
        var opens = Opens(index);
        Skip(index);
        return opens;
    }

    /// <summary>Passes a place that doesn't count.</summary>
    public void Skip(int index)
    {
        afterHardBreak = codepoints[index] is >= '\n' and <= '\r' or '\u0085' or '\u2028' or '\u2029';
        started = true;
    }

    bool AtLineStart(int codepoint)
    {
        while (lineCursor < lines.Length && lines[lineCursor].range.start < codepoint) lineCursor++;
        return lineCursor < lines.Length && lines[lineCursor].range.start == codepoint;
    }
}
