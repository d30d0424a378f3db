namespace Halvane;

/// <summary>The number of characters in a document, kept up to date by counting only around each edit.</summary>
struct GraphemeCountCache
{
    (int Version, int Count)? known;
    (EditShape Shape, string Inserted, int Count)? prediction;

    public int Count(ITextDocument document)
    {
        if (known?.Version != document.Version) (known, prediction) = ((document.Version, TextMeasure.Count(document, TextLengthUnit.Graphemes)), null);
        return known.Value.Count;
    }

    /// <summary>The number after an edit. What is inserted may join the characters beside it, as an accent does.</summary>
    public int PredictCount(ITextDocument document, TextRange replaced, string inserted)
    {
        var current = Count(document);
        var start = Math.Clamp(replaced.start, 0, document.CodepointCount);
        var end = Math.Clamp(replaced.End, start, document.CodepointCount);
        prediction = null;
        // In a cluster without end in sight, the edit can only be counted by itself.
        if ((GraphemeNavigator.FindAnchor(document, start, -1), GraphemeNavigator.FindAnchor(document, end, +1)) is not ({ } left, { } right))
            return current + TextMeasure.Count(inserted, TextLengthUnit.Graphemes) - Graphemes(document, start, end);

        var count = current + GraphemesAround(document, left, start, inserted, end, right) - Graphemes(document, left, right);
        prediction = (new(start, end - start, Utf16.CountCodepoints(inserted)), inserted, count);
        return count;
    }

    /// <summary>If this was the edit that was predicted, nothing has to be counted.</summary>
    public void CommitEdit(ITextDocument document, in EditShape shape)
    {
        if (prediction is var (predicted, inserted, count) && predicted == shape && known?.Version == document.Version - 1
            && Holds(document, shape.Start, inserted, shape.Inserted)) known = (document.Version, count);
        prediction = null;
    }

    public void Invalidate() => this = default;

    static int GraphemesAround(ITextDocument document, int left, int start, string inserted, int end, int right)
    {
        using var text = new TextMeasure.Scratch<char>(stackalloc char[TextMeasure.StackCodepointLimit * 2], 2 * (start - left + right - end) + inserted.Length);
        var length = document.CopyCodepointRange(left, start - left, text.Span);
        inserted.CopyTo(text.Span[length..]);
        length += inserted.Length;
        length += document.CopyCodepointRange(end, right - end, text.Span[length..]);
        return TextMeasure.Count(text.Span[..length], TextLengthUnit.Graphemes);
    }

    static bool Holds(ITextDocument document, int start, string text, int codepoints)
    {
        using var found = new TextMeasure.Scratch<char>(stackalloc char[TextMeasure.StackCodepointLimit * 2], codepoints * 2);
        return found.Span[..document.CopyCodepointRange(start, codepoints, found.Span)].SequenceEqual(text);
    }

    static int Graphemes(ITextDocument document, int start, int end) => TextMeasure.CountRange(document, start, end - start, TextLengthUnit.Graphemes);
}
