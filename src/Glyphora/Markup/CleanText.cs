namespace Halvane;

/// <summary>
/// A text as it is shown, without its markup, and the ways between its places: of the source text and of this one, both in UTF-16, and
/// of this one in code points.
/// </summary>
sealed class CleanText
{
    PooledBuffer<char> text;
    PooledBuffer<int> sourceToClean, cleanToSource;
    PooledBuffer<int> charToCodepoint, codepointToChar;
    bool hasCodepoints;

    public ReadOnlySpan<char> Span => text.Span;
    public int Length => text.count;

    /// <summary>The text differs from its source.</summary>
    public bool HasIndexRemap { get; private set; }

    public void Clear()
    {
        text.FakeClear();
        HasIndexRemap = hasCodepoints = false;
    }

    public void Set(ReadOnlySpan<char> source)
    {
        Clear();
        text.EnsureCapacity(source.Length);
        source.CopyTo(text.data);
        text.count = source.Length;
    }

    /// <summary>Sorts the edits.</summary>
    public void Set(ReadOnlySpan<char> source, List<MarkupEdit> edits)
    {
        if (edits.Count == 0)
        {
            Set(source);
            return;
        }
        Clear();
        HasIndexRemap = true;
        sourceToClean.SetCount(source.Length + 1);
        Project(source, 0, source.Length, edits, ref text, sourceToClean.Span);
        BuildCleanToSource();
    }

    /// <summary>Writes a part of a text as it is shown; see <see cref="CleanTextWriter"/>.</summary>
    public static void Project(ReadOnlySpan<char> source, int start, int end, List<MarkupEdit> edits, ref PooledBuffer<char> output, Span<int> map)
    {
        edits.Sort();
        output.FakeClear();
        var writer = new CleanTextWriter(source, map, ref output);
        var position = start;
        foreach (var edit in edits)
        {
            if (edit.End <= position) continue;
            if (edit.Start >= end) break;
            var (from, to) = (Math.Max(position, edit.Start), Math.Min(end, edit.End));
            writer.Copy(position, from);
            if (edit.Start >= position) writer.Replace(from, to, edit.Text, edit.Edge);
            else writer.Replace(from, to, null, BlockEdge.None);
            position = to;
        }
        writer.Copy(position, end);
        if (!map.IsEmpty) map[end] = output.count;
    }

    /// <summary>Of several source units at one place, the first counts; what was put in belongs to the start of its markup.</summary>
    void BuildCleanToSource()
    {
        cleanToSource.SetCount(Length + 1);
        var places = cleanToSource.Span;
        places.Fill(-1);
        for (var i = 0; i < sourceToClean.count; i++)
            if (sourceToClean[i] is >= 0 and var clean && places[clean] < 0) places[clean] = i;
        for (var i = 0; i < places.Length; i++)
            if (places[i] < 0) places[i] = i > 0 ? places[i - 1] : 0;
        places[^1] = sourceToClean.count - 1;
    }

    /// <summary>Inside markup the answer is the place right after it.</summary>
    public int SourceCharToCleanChar(int sourceChar)
    {
        if (!HasIndexRemap) return sourceChar;
        if (sourceChar < 0) return 0;
        if (sourceChar >= sourceToClean.count) return Length;
        var place = sourceToClean[sourceChar];
        return place < 0 ? ~place : place;
    }

    public int CleanCharToSourceChar(int cleanChar) =>
        !HasIndexRemap ? cleanChar : cleanChar < 0 ? 0 : cleanToSource[Math.Min(cleanChar, Length)];

    /// <summary>For each unit its code point, and one entry more for the end.</summary>
    public ReadOnlySpan<int> CharToCodepoint
    {
        get
        {
            if (!hasCodepoints) CountCodepoints();
            return charToCodepoint.Span;
        }
    }

    public int CodepointCount => CharToCodepoint[^1];

    public int CleanCharToCleanCodepoint(int cleanChar) => cleanChar < 0 ? 0 : CharToCodepoint[Math.Min(cleanChar, Length)];

    public int CleanCodepointToCleanChar(int cleanCodepoint) =>
        cleanCodepoint < 0 ? 0 : cleanCodepoint <= CodepointCount ? codepointToChar[cleanCodepoint] : Length;

    void CountCodepoints()
    {
        charToCodepoint.SetCount(Length + 1);
        codepointToChar.SetCount(Length + 1);
        var count = 0;
        for (var i = 0; i < Length; count++)
        {
            codepointToChar[count] = i;
            for (var next = i + UnicodeData.SizeAt(Span, i); i < next; i++) charToCodepoint[i] = count;
        }
        charToCodepoint[Length] = count;
        codepointToChar[count] = Length;
        hasCodepoints = true;
    }

    public void Return()
    {
        Clear();
        text.Return();
        sourceToClean.Return();
        cleanToSource.Return();
        charToCodepoint.Return();
        codepointToChar.Return();
    }
}
