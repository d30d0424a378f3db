namespace Halvane;

/// <summary>Asked about one part of a text after the other, from its start to its end, tells whether some range covers any of it.</summary>
sealed class CoveredRanges(List<(int Start, int End)> ranges)
{
    readonly List<(int Start, int End)> sorted = [.. ranges.Order()];
    int next, reached;

    public CoveredRanges(ReadOnlySpan<SourceAnnotation> annotations, Predicate<SourceAnnotation> isMeant) : this(RangesOf(annotations, isMeant)) { }

    public bool Overlap(int start, int end)
    {
        for (; next < sorted.Count && sorted[next].Start < end; next++) reached = Math.Max(reached, sorted[next].End);
        return start < reached;
    }

    public bool Contain(int place) => Overlap(place, place + 1);

    static List<(int Start, int End)> RangesOf(ReadOnlySpan<SourceAnnotation> annotations, Predicate<SourceAnnotation> isMeant)
    {
        var ranges = new List<(int Start, int End)>();
        foreach (ref readonly var annotation in annotations)
            if (annotation.start < annotation.end && isMeant(annotation)) ranges.Add((annotation.start, annotation.end));
        return ranges;
    }
}
