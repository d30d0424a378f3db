namespace Halvane;

/// <summary>Steps from one character, as a reader sees it, to the next. A flag for each code point and one more say where they begin.</summary>
public static class GraphemeNavigator
{
    /// <summary>So many code points around a place are looked at. A longer row of joined characters is taken in pieces.</summary>
    public const int GraphemeContextWindow = 4096;

    public static int NextGraphemeCluster(ReadOnlySpan<bool> breaks, int position)
    {
        var count = Math.Max(0, breaks.Length - 1);
        for (var i = Math.Max(0, position + 1); i < count; i++)
            if (breaks[i]) return i;
        return count;
    }

    public static int PreviousGraphemeCluster(ReadOnlySpan<bool> breaks, int position) =>
        Math.Max(0, breaks[..Math.Clamp(position, 0, Math.Max(0, breaks.Length - 1))].LastIndexOf(true));

    public static int SnapToClusterBoundary(ReadOnlySpan<bool> breaks, int position) =>
        position >= breaks.Length - 1 ? Math.Max(0, breaks.Length - 1) : PreviousGraphemeCluster(breaks, position + 1);

    // The same in a document of any length.
    internal static int Previous(ITextDocument document, int position) => Step(document, position, PreviousGraphemeCluster);
    internal static int Next(ITextDocument document, int position) => Step(document, position, NextGraphemeCluster);

    static int Step(ITextDocument document, int position, Func<ReadOnlySpan<bool>, int, int> find)
    {
        position = Math.Clamp(position, 0, document.CodepointCount);
        var start = FindAnchor(document, position, -1) ?? position - GraphemeContextWindow;
        var end = FindAnchor(document, position, +1) ?? position + GraphemeContextWindow;
        using var breaks = new TextMeasure.Scratch<bool>(stackalloc bool[TextMeasure.StackCodepointLimit], end - start + 1);
        FindBreaks(document, start, breaks.Span);
        return start + find(breaks.Span, position - start);
    }

    /// <summary>The nearest place on one side of another where a character ends whatever stands around it; null without one in sight.</summary>
    internal static int? FindAnchor(ITextDocument document, int from, int step)
    {
        var (place, count) = (from + step, document.CodepointCount);
        for (var distance = 1; place > 0 && place < count; place += step, distance++)
        {
            if (distance > GraphemeContextWindow) return null;
            if (SharedPipelineComponents.GraphemeBreaker.IsContextFreeBoundary(document.GetCodepointAt(place - 1), document.GetCodepointAt(place))) return place;
        }
        return Math.Clamp(place, 0, count);
    }

    static void FindBreaks(ITextDocument document, int start, Span<bool> breaks)
    {
        var count = breaks.Length - 1;
        using var codepoints = new TextMeasure.Scratch<int>(stackalloc int[TextMeasure.StackCodepointLimit], count);
        using var chars = new TextMeasure.Scratch<char>(stackalloc char[TextMeasure.StackCodepointLimit * 2], count * 2);
        TextMeasure.DecodeToCodepoints(chars.Span[..document.CopyCodepointRange(start, count, chars.Span)], codepoints.Span);
        if (count > 0) SharedPipelineComponents.GraphemeBreaker.GetBreakOpportunities(codepoints.Span, breaks);
    }
}
