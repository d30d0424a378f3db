namespace Halvane;

/// <summary>Which range of a text each code point belongs to, and which unit of the ranges: counted in a range by itself, or through all of them.</summary>
sealed class RevealUnits
{
    public const int None = -1;

    PooledBuffer<int> rangeOf, ordinals;

    /// <summary>The last range that covers a code point.</summary>
    public Span<int> RangeOf => rangeOf.Span;
    public Span<int> Ordinals => ordinals.Span;
    public int Length => rangeOf.count;

    /// <summary>For a text in which no range has been covered yet. The numbers of the last one stay.</summary>
    public void Begin(int length)
    {
        rangeOf.SetCount(length);
        RangeOf.Fill(None);
        ordinals.SetCount(length);
    }

    public void Cover(int range, TextRange text) => RangeOf[text.start..text.End].Fill(range);

    /// <summary>Numbers the units of all covered text in its order, and returns how many there are. A gap between ranges ends a unit.</summary>
    public int NumberAll(GlyphoraBuffers buffers, TextUnit unit, TextRange text)
    {
        var total = 0;
        for (var start = text.start; start < text.End; start++)
        {
            if (rangeOf[start] == None) continue;
            var length = RangeOf[start..text.End].IndexOf(None) is >= 0 and var gap ? gap : text.End - start;
            var walk = RevealableClusterWalk.Over(buffers, new(start, length), unit);
            while (walk.MoveNext()) Ordinals[walk.Cluster.start..walk.Cluster.End].Fill(walk.Eligible ? total + walk.Count() : None);
            (total, start) = (total + walk.UnitCount, start + length);
        }
        return total;
    }

    /// <summary>Numbers the units of the code points that a range owns, and returns how many there are.</summary>
    public int NumberRange(GlyphoraBuffers buffers, TextUnit unit, int range, TextRange text)
    {
        var walk = RevealableClusterWalk.Over(buffers, text, unit);
        for (var ordinal = None; walk.MoveNext();)
        {
            var isCounted = walk.Eligible && rangeOf[walk.Cluster.start] == range;
            if (isCounted) ordinal = walk.Count();
            for (var i = walk.Cluster.start; i < walk.Cluster.End; i++)
                if (rangeOf[i] == range) ordinals[i] = isCounted ? ordinal : None;
        }
        return walk.UnitCount;
    }

    public void Return()
    {
        rangeOf.Return();
        ordinals.Return();
    }
}
