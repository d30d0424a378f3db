namespace Halvane;

/// <summary>Finds where lines may end, by the rules of UAX #14.</summary>
public static class GlyphoraLineBreakBurst
{
    /// <summary>Fills one entry for each boundary: entry k stands before code point k, the last one after the text.</summary>
    public static void Resolve(ReadOnlySpan<int> codePoints, UnicodeTables tables, Span<LineBreakType> breaks)
    {
        var rules = new LineBreakRules(codePoints, tables);
        breaks[0] = LineBreakType.None;
        var (beforeLeft, left) = (LineBreakClass.Unknown, tables.GetLineBreakClass(codePoints[0]));
        for (var i = 1; i < codePoints.Length; i++)
        {
            var right = tables.GetLineBreakClass(codePoints[i]);
            breaks[i] = LineBreakRules.IsInsideWord(left, right) ? LineBreakType.None
                : LineBreakRules.StartsNextWord(beforeLeft, left, right) ? LineBreakType.Optional
                : rules.Decide(i - 1, left, right);
            (beforeLeft, left) = (left, right);
        }
        breaks[codePoints.Length] = LineBreakType.Mandatory;
    }

    internal static LineBreakType GetBreakTypeCore(ReadOnlySpan<int> codePoints, int index, UnicodeTables tables) =>
        new LineBreakRules(codePoints, tables)
            .Decide(index, tables.GetLineBreakClass(codePoints[index]), tables.GetLineBreakClass(codePoints[index + 1]));
}
