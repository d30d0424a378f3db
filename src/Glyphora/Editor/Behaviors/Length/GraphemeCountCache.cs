namespace Halvane;

/// <summary>The number of characters in a document, kept up to date by counting only around each edit.</summary>
struct GraphemeCountCache
{
    const int MaxAnchorScan = 64;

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
        if ((FindAnchor(document, start, -1), FindAnchor(document, end, +1)) is not ({ } left, { } right))
            return current + TextMeasure.Count(inserted, TextLengthUnit.Graphemes) - Graphemes(document, start, end);

        var edited = document.Read(left, start) + inserted + document.Read(end, right);
        var count = current + TextMeasure.Count(edited, TextLengthUnit.Graphemes) - Graphemes(document, left, right);
        prediction = (new(start, end - start, Utf16.CountCodepoints(inserted)), inserted, count);
        return count;
    }

    /// <summary>If this was the edit that was predicted, nothing has to be counted.</summary>
    public void CommitEdit(ITextDocument document, in EditShape shape)
    {
        if (prediction is var (predicted, inserted, count) && predicted == shape && known?.Version == document.Version - 1
            && document.Read(shape.Start, shape.Start + shape.Inserted) == inserted) known = (document.Version, count);
        prediction = null;
    }

    public void Invalidate() => this = default;

    /// <summary>The nearest boundary beyond an end of the edit that holds whatever stands around it.</summary>
    static int? FindAnchor(ITextDocument document, int from, int step)
    {
        for (var distance = 1; distance <= MaxAnchorScan; distance++)
        {
            var place = from + distance * step;
            if (place <= 0 || place >= document.CodepointCount) return Math.Clamp(place, 0, document.CodepointCount);
            if (SharedPipelineComponents.GraphemeBreaker.IsContextFreeBoundary(document.GetCodepointAt(place - 1), document.GetCodepointAt(place)))
                return place;
        }
        return null;
    }

    static int Graphemes(ITextDocument document, int start, int end) => TextMeasure.CountRange(document, start, end - start, TextLengthUnit.Graphemes);
}
