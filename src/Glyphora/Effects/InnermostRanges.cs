namespace Halvane;

/// <summary>Gives each code point to the innermost of the ranges that ask for it; of equal ones, to the first.</summary>
sealed class InnermostRanges
{
    PooledBuffer<TextRange> ranges;

    /// <summary>By code point, the number of its range plus 1.</summary>
    PooledBuffer<int> winners;

    /// <summary>The number of a code point's range, or -1.</summary>
    public int this[int codepoint] => (uint)codepoint < (uint)winners.count ? winners[codepoint] - 1 : -1;

    public void Reset(int codepointCount)
    {
        ranges.FakeClear();
        winners.SetCount(codepointCount);
        winners.Span.Clear();
    }

    /// <summary>Ranges are numbered as they come.</summary>
    public int Add(TextRange range)
    {
        ranges.Add(range);
        for (var i = range.start; i < Math.Min(range.End, winners.count); i++)
            if (winners[i] == 0 || IsInner(range, ranges[winners[i] - 1])) winners[i] = ranges.count;
        return ranges.count - 1;
    }

    public void Return()
    {
        ranges.Return();
        winners.Return();
    }

    static bool IsInner(TextRange candidate, TextRange current) =>
        candidate.start == current.start ? candidate.End < current.End : candidate.start > current.start;
}
