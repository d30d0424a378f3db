namespace Halvane;

/// <summary>Goes through the characters of a part of a text and numbers the units that they belong to. Line endings belong to none.</summary>
ref struct RevealableClusterWalk
{
    readonly GlyphoraBuffers buffers;
    readonly TextRange range;
    TextUnitWalk units;

    RevealableClusterWalk(GlyphoraBuffers buffers, TextRange range, TextUnit unit)
    {
        (this.buffers, this.range, Cluster) = (buffers, range, new(range.start, 0));
        var words = buffers.wordBoundaries.count < range.End ? default : buffers.wordBoundaries.Span[range.start..range.End];
        units = new(unit, buffers.codepoints.Span[range.start..range.End], words, buffers.lines.Span, range.start);
    }

    /// <summary>The code points of the character at hand.</summary>
    public TextRange Cluster { get; private set; }

    /// <summary>It is no line ending.</summary>
    public bool Eligible { get; private set; }

    /// <summary>So far.</summary>
    public int UnitCount { get; private set; }

    public static RevealableClusterWalk Over(GlyphoraBuffers buffers, TextRange range, TextUnit unit) => new(buffers, range, unit);

    public bool MoveNext()
    {
        var (start, end) = (Cluster.End, Cluster.End + 1);
        if (start >= range.End) return false;
        while (end < range.End && !buffers.graphemeBreaks[end]) end++;
        (Cluster, Eligible) = (TextRange.Between(start, end), !UnicodeData.IsMandatoryBreakChar(buffers.codepoints[start]));
        if (!Eligible) units.Skip(start - range.start);
        return true;
    }

    /// <summary>Counts the eligible character at hand, and tells which unit it is of, from 0.</summary>
    public int Count()
    {
        if (units.Starts(Cluster.start - range.start) || UnitCount == 0) UnitCount++;
        return UnitCount - 1;
    }
}
