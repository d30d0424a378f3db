/*
 * Tells where lines may or must end, for a whole text or a single boundary. Whole texts are
 * resolved in one pass that shares its rule state; each single query starts new rules and may look
 * back through the text again. Both read the tables taken from the provider at construction.
 */
namespace Halvane;

/// <summary>Where lines may end in a text, with its arguments checked.</summary>
public sealed class LineBreakAlgorithm(UnicodeDataProvider dataProvider)
{
    readonly UnicodeTables tables = (dataProvider ?? throw new ArgumentNullException(nameof(dataProvider))).Tables;

    public LineBreakAlgorithm() : this(UnicodeData.Provider) { }

    public LineBreakType[] GetBreakOpportunities(ReadOnlySpan<int> codePoints)
    {
        var breaks = new LineBreakType[codePoints.Length + 1];
        GetBreakOpportunities(codePoints, breaks);
        return breaks;
    }

    public void GetBreakOpportunities(ReadOnlySpan<int> codePoints, Span<LineBreakType> breaks)
    {
        if (breaks.Length <= codePoints.Length)
            throw new ArgumentException($"breaks array must have length at least {codePoints.Length + 1}", nameof(breaks));
        // The resolver reads the first code point at once, so an empty text is answered here.
        if (codePoints.IsEmpty) breaks[0] = LineBreakType.Mandatory;
        else GlyphoraLineBreakBurst.Resolve(codePoints, tables, breaks);
    }

    /// <summary>The boundary between a code point and the next one.</summary>
    public LineBreakType GetBreakType(ReadOnlySpan<int> codePoints, int index) =>
        GlyphoraLineBreakBurst.GetBreakTypeCore(codePoints, index, tables);

    /// <summary>The boundary before a code point.</summary>
    public LineBreakType GetBreakTypeAt(ReadOnlySpan<int> codePoints, int index) =>
        index < 1 ? LineBreakType.None
        : index < codePoints.Length ? GetBreakType(codePoints, index - 1)
        : LineBreakType.Mandatory;

    /// <summary>
    /// True for mandatory breaks too, and for an index at or past the end; false below 1.
    /// </summary>
    public bool CanBreakAt(ReadOnlySpan<int> codePoints, int index) => GetBreakTypeAt(codePoints, index) != LineBreakType.None;
}
