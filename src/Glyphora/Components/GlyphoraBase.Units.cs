namespace Halvane;

// The text in characters, words, lines and paragraphs.
partial class GlyphoraBase
{
    /// <summary>All code points.</summary>
    public TextRange TextSpan => new(0, CodepointCount);

    public TextUnitSequence Units(TextUnit unit) => Units(unit, new(0, int.MaxValue));
    public TextUnitSequence Units(TextUnit unit, TextRange range)
    {
        // Whoever hears that the text is another one may count its words.
        ReadNow(withLines: unit is TextUnit.Line);
        return new(HasContent ? this : null, unit, range);
    }

    /// <summary>
    /// Of a long text, only what is laid out is counted. Each line break is a character, and an empty line is a line: a reveal counts neither, see
    /// <see cref="FrontAt"/>.
    /// </summary>
    public int CountUnits(TextUnit unit) => Units(unit).Count;
    public int CountUnits(TextUnit unit, TextRange range) => Units(unit, range).Count;

    /// <summary>
    /// The <see cref="RevealModifier.Front"/> with which a modifier of the text shows it up to a place that a search, a label or a selection tells: for a pause there.
    /// At <see cref="int.MaxValue"/>, all that there is now.
    /// </summary>
    public UnitValue FrontAt(int place, RevealModifier reveal)
    {
        ReadNow(withLines: reveal.Unit == TextUnit.Line);
        if (!IsRunning) Steps.ReadCleanText();
        return UnitValue.Absolute(reveal.Owner == this ? reveal.CountUpTo(ToSnapshot(new(place, 0)).start) : 0);
    }

    /// <summary>The unit that holds a code point of what is laid out, or an empty range there. <see cref="ToDocument"/> makes a place of the whole text of it.</summary>
    public TextRange UnitAt(TextUnit unit, int codepoint)
    {
        foreach (var range in Units(unit))
            if (range.End > codepoint) return range.start <= codepoint ? range : new(codepoint, 0);
        return new(codepoint, 0);
    }
}
