/*
 * Marks where user-perceived characters begin in a run of code points, and counts them. The array
 * overload and the counter both go through the span overload, which checks the length and rents
 * the scratch that the resolver works in. One pair can also be judged without its text.
 */
namespace Halvane;

/// <summary>User-perceived characters of a text, with its arguments checked.</summary>
public sealed class GraphemeBreaker(UnicodeDataProvider dataProvider)
{
    readonly UnicodeTables tables = (dataProvider ?? throw new ArgumentNullException(nameof(dataProvider))).Tables;

    public bool[] GetBreakOpportunities(ReadOnlySpan<int> codePoints)
    {
        var breaks = new bool[codePoints.Length + 1];
        GetBreakOpportunities(codePoints, breaks);
        return breaks;
    }

    public void GetBreakOpportunities(ReadOnlySpan<int> codePoints, Span<bool> breaks)
    {
        // Three code points have four boundaries, so a span of three is refused and a longer one
        // passes.
        if (breaks.Length <= codePoints.Length)
            throw new ArgumentException($"breaks array must have length at least {codePoints.Length + 1}", nameof(breaks));
        var scratch = ArrayPool<GraphemeClusterBreak>.Rent(codePoints.Length);
        GlyphoraGraphemeBurst.Resolve(codePoints, tables, scratch, breaks);
        ArrayPool<GraphemeClusterBreak>.Return(scratch);
    }

    public int CountGraphemeClusters(ReadOnlySpan<int> codePoints)
    {
        if (codePoints.IsEmpty) return 0;
        var breaks = ArrayPool<bool>.Rent(codePoints.Length + 1);
        GetBreakOpportunities(codePoints, breaks);
        // Entry 0 opens the first cluster and is skipped, so each cluster counts by its end:
        // boundaries at 0, 2 and 3 give 2.
        var count = breaks.AsSpan(1, codePoints.Length).Count(true);
        ArrayPool<bool>.Return(breaks);
        return count;
    }

    /// <summary>A boundary lies between the two whatever text surrounds them.</summary>
    public bool IsContextFreeBoundary(int a, int b)
    {
        var (left, right) = (tables.GetGraphemeClusterBreak(a), tables.GetGraphemeClusterBreak(b));
        // The unseen text is taken to favour joining: an odd flag letter, an emoji before, a
        // conjunct under way if the left side can continue one.
        var mayContinueConjunct = tables.GetIndicConjunctBreak(a) is IndicConjunctBreak.Linker or IndicConjunctBreak.Extend;
        return GlyphoraGraphemeBurst.ShouldBreak(left, right, flagLetters: 1,
            tables.GetIndicConjunctBreak(b) is IndicConjunctBreak.Consonant, tables.IsExtendedPictographic(b),
            conjunctActive: mayContinueConjunct, emojiPrefix: true);
    }
}
