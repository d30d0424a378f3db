namespace Halvane;

// The way from the document to the text that is processed, and from there to what is left of it without markup.
partial class DocumentWindow
{
    /// <summary>Units and code points of the processed text. Made when markup was taken out of it.</summary>
    readonly CleanText index = new();

    bool HasRemap => text.AttributeParser is { HasIndexRemap: true };

    CleanText Index
    {
        get
        {
            if (index.Length != charCount) index.Set(Characters);
            return index;
        }
    }

    public int DocumentToRendered(int codepoint) => FirstBlock < 0 ? 0 : ProcessedToRendered(ToWindow(codepoint) + preludeCodepoints);
    public int RenderedToDocument(int codepoint) => FirstBlock < 0 ? 0 : FromWindow(RenderedToProcessed(codepoint) - preludeCodepoints);

    public int ToWindow(int codepoint) => IsWindowed ? Math.Clamp(codepoint - CodepointOffset, 0, CodepointCount) : codepoint;
    public int FromWindow(int codepoint) => IsWindowed ? CodepointOffset + Math.Clamp(codepoint, 0, CodepointCount) : codepoint;

    public int ProcessedToRendered(int codepoint)
    {
        if (!HasRemap) return codepoint;
        var parser = text.AttributeParser!;
        return parser.CleanCharToCleanCodepoint(parser.SourceCharToCleanChar(Index.CleanCodepointToCleanChar(codepoint)));
    }

    public int RenderedToProcessed(int codepoint)
    {
        if (!HasRemap) return codepoint;
        var parser = text.AttributeParser!;
        return Index.CleanCharToCleanCodepoint(parser.CleanCharToSourceChar(parser.CleanCodepointToCleanChar(codepoint)));
    }

    /// <summary>From a unit of the processed text to a code point of the window. All of a composition lies at one.</summary>
    public int ProcessedCharToWindow(int charIndex)
    {
        if (FirstBlock < 0) return charIndex;
        if (charIndex > insertedAt && insertedLength > 0) charIndex = Math.Max(insertedAt, charIndex - insertedLength);
        var documentIndex = CharOffset + Math.Max(0, charIndex - (prelude?.Length ?? 0));
        return Document.CharToCodepointIndex(Math.Min(documentIndex, Document.CharCount)) - CodepointOffset;
    }

    /// <summary>From a unit of the processed text, where markup ends, to a code point of the document. It may lie before the window.</summary>
    public int BehindMarkup(int charIndex) => charIndex <= prelude?.Length && openMarkup.PlaceOf(FirstBlock, charIndex) is { } place
        ? Document.CharToCodepointIndex(place)
        : CodepointOffset + ProcessedCharToWindow(charIndex);

    /// <summary>The block of the window that holds a code point of the processed text, counted from its first one.</summary>
    int BlockOf(int codepoint)
    {
        var found = blockStarts.Span[..BlockCount].BinarySearch(codepoint);
        // Of empty blocks at one place, the last one counts.
        while (found >= 0 && found + 1 < BlockCount && blockStarts[found + 1] == codepoint) found++;
        return Math.Max(0, found < 0 ? ~found - 1 : found);
    }

    int BlockOfRendered(int codepoint) => BlockOf(RenderedToProcessed(codepoint));
}
