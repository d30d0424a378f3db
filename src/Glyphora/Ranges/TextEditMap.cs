namespace Halvane;

/// <summary>The one replacement that turns a text into the next, in code points, and where it takes places of the old text.</summary>
readonly record struct TextEditMap(int Start, int Removed, int Inserted)
{
    public int OldEnd => Start + Removed;
    public int Delta => Inserted - Removed;

    /// <summary>Compares from the front first: within equal characters the edit counts as late as possible.</summary>
    public static TextEditMap Detect(ReadOnlySpan<char> previous, ReadOnlySpan<char> current)
    {
        Utf16.GetChangedRange(previous, current, out var start, out var removed, out var inserted);
        return new(
            Utf16.CountCodepoints(previous[..start]),
            Utf16.CountCodepoints(previous.Slice(start, removed)),
            Utf16.CountCodepoints(current.Slice(start, inserted)));
    }

    /// <summary>What was inside the replaced text goes to the start of the new one, or behind it.</summary>
    public int MapPosition(int position, RangeBoundaryAffinity affinity)
    {
        if (position < Start) return position;
        if (position > OldEnd || position == OldEnd && Removed > 0) return position + Delta;
        return affinity == RangeBoundaryAffinity.After ? Start + Inserted : Start;
    }

    /// <summary>Moves a range that the edit leaves alone; false when it touches it.</summary>
    public bool TryMapUnchangedRange(int rangeStart, int rangeEnd, out int mappedStart, out int mappedEnd)
    {
        (mappedStart, mappedEnd) = (rangeStart, rangeEnd);
        if (Start >= rangeEnd) return true;
        if (OldEnd > rangeStart || Start == rangeStart && Removed == 0)
        {
            (mappedStart, mappedEnd) = (0, 0);
            return false;
        }
        (mappedStart, mappedEnd) = (rangeStart + Delta, rangeEnd + Delta);
        return true;
    }
}
