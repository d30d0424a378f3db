namespace Halvane;

/// <summary>Steps from one character, as a reader sees it, to the next. A flag for each code point and one more say where they begin.</summary>
public static class GraphemeNavigator
{
    /// <summary>So many code points around a place are looked at. A longer cluster is taken in pieces.</summary>
    public const int GraphemeContextWindow = 64;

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

    /// <summary>The same in a document of any length.</summary>
    internal static int Previous(ITextDocument document, int position)
    {
        position = Math.Clamp(position, 0, document.CodepointCount);
        var start = Math.Max(0, position - GraphemeContextWindow);
        Span<bool> breaks = stackalloc bool[position - start + 1];
        FindBreaks(document, start, breaks);
        return start + PreviousGraphemeCluster(breaks, position - start);
    }

    internal static int Next(ITextDocument document, int position)
    {
        position = Math.Clamp(position, 0, document.CodepointCount);
        var (start, end) = (Math.Max(0, position - GraphemeContextWindow), Math.Min(document.CodepointCount, position + GraphemeContextWindow));
        Span<bool> breaks = stackalloc bool[end - start + 1];
        FindBreaks(document, start, breaks);
        return start + NextGraphemeCluster(breaks, position - start);
    }

    static void FindBreaks(ITextDocument document, int start, Span<bool> breaks)
    {
        Span<int> codepoints = stackalloc int[breaks.Length - 1];
        Span<char> chars = stackalloc char[codepoints.Length * 2];
        TextMeasure.DecodeToCodepoints(chars[..document.CopyCodepointRange(start, codepoints.Length, chars)], codepoints);
        if (!codepoints.IsEmpty) SharedPipelineComponents.GraphemeBreaker.GetBreakOpportunities(codepoints, breaks);
    }
}
