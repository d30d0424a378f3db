using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Halvane;

/// <summary>All replacements that turn a text into the next, in its order. Something stays between any two of them.</summary>
/// <param name="from">The text before them.</param>
sealed partial class TextChanges(TextRevision from)
{
    /// <summary>What lies between two lines or words that have stayed is searched for others, so many times over.</summary>
    const int MostRounds = 8;

    readonly TextRevision from = from;

    /// <summary>Each begins at its place in the old text.</summary>
    readonly List<TextEditMap> all = [];

    /// <summary>An undo or a redo is among them: the text may be one that there was before.</summary>
    public bool HasReplay { get; set; }

    /// <summary>Compares two texts. What is known of the edits narrows that down: where a word is there twice, only they tell which of them went.</summary>
    public static TextChanges Between(in TextSnapshot previous, in TextSnapshot current)
    {
        var found = new TextChanges(previous.Revision);
        if (current.Edits?.from == previous.Revision && found.TryFollow(current.Edits, previous, current)) return found;
        found.all.Clear();
        found.AddDifferences(previous.Text, current.Text, 0);
        return found;
    }

    /// <summary>As they follow from the texts alone.</summary>
    public static TextChanges Between(ReadOnlySpan<char> previous, ReadOnlySpan<char> current)
    {
        var found = new TextChanges(default);
        found.AddDifferences(previous, current, 0);
        return found;
    }

    public ReadOnlySpan<TextEditMap> All => CollectionsMarshal.AsSpan(all);

    /// <summary>Adds an edit of the text as it is after all others.</summary>
    public void Add(in EditShape edit)
    {
        var (first, before) = (0, 0);
        while (first < all.Count && all[first].Start + before + all[first].Inserted < edit.Start) before += all[first++].Delta;
        // It becomes one with those that it touches.
        var (start, end, last, behind) = (edit.Start, edit.Start + edit.Removed, first, before);
        for (; last < all.Count && all[last].Start + behind <= end; last++)
        {
            start = Math.Min(start, all[last].Start + behind);
            end = Math.Max(end, all[last].Start + behind + all[last].Inserted);
            behind += all[last].Delta;
        }
        all.RemoveRange(first, last - first);
        all.Insert(first, new(start - before, end - behind - (start - before), end - start + edit.Delta));
    }

    /// <inheritdoc cref="TextEditMap.MapPosition"/>
    public int MapPosition(int position, RangeBoundaryAffinity affinity)
    {
        var delta = 0;
        foreach (ref readonly var change in CollectionsMarshal.AsSpan(all))
        {
            if (position <= change.OldEnd) return change.MapPosition(position, affinity) + delta;
            delta += change.Delta;
        }
        return position + delta;
    }

    /// <summary>Whether nothing is left of a range.</summary>
    public bool Removes(TextRange range)
    {
        foreach (ref readonly var change in CollectionsMarshal.AsSpan(all))
            if (range.End <= change.OldEnd) return change.Removed > 0 && range.start >= change.Start;
        return false;
    }

    /// <returns>False where something else has changed the text, too: markup was shown or hidden, or somebody is composing.</returns>
    bool TryFollow(TextChanges edits, in TextSnapshot previous, in TextSnapshot current)
    {
        if (edits.all is not [.., var last] || last.OldEnd > previous.CodepointCount) return false;
        if (previous.CodepointCount + edits.all.Sum(static edit => edit.Delta) != current.CodepointCount) return false;
        var before = previous.Text;
        var after = current.Text;
        var place = 0;
        foreach (var edit in edits.all)
        {
            var kept = Utf16.IndexOfCodepoint(before, edit.Start - place);
            if (!after.StartsWith(before[..kept])) return false;
            before = before[kept..];
            after = after[kept..];
            var removed = Utf16.IndexOfCodepoint(before, edit.Removed);
            var inserted = Utf16.IndexOfCodepoint(after, edit.Inserted);
            AddDifferences(before[..removed], after[..inserted], edit.Start);
            before = before[removed..];
            after = after[inserted..];
            place = edit.OldEnd;
        }
        return before.SequenceEqual(after);
    }

    /// <summary>Where two texts have little in common, that is chance: what has stayed between two changes has to be longer than one of them.</summary>
    void AddDifferences(ReadOnlySpan<char> before, ReadOnlySpan<char> after, int place)
    {
        var first = all.Count;
        Compare(before, after, place, MostRounds);
        var found = CollectionsMarshal.AsSpan(all);
        var count = first;
        foreach (var one in found[first..])
        {
            var change = one;
            for (; count > first && found[count - 1] is var last && change.Start - last.OldEnd <= Math.Min(SizeOf(last), SizeOf(change)); count--)
                change = new(last.Start, change.OldEnd - last.Start, last.Inserted + change.Start - last.OldEnd + change.Inserted);
            found[count++] = change;
        }
        all.RemoveRange(count, all.Count - count);

        static int SizeOf(in TextEditMap change) => Math.Max(change.Removed, change.Inserted);
    }

    void Compare(ReadOnlySpan<char> before, ReadOnlySpan<char> after, int place, int rounds)
    {
        Utf16.GetChangedRange(before, after, out var start, out var removed, out var inserted);
        if (removed + inserted == 0) return;
        place += Utf16.CountCodepoints(before[..start]);
        before = before.Slice(start, removed);
        after = after.Slice(start, inserted);
        List<(int, int)> kept = [];
        if (removed > 0 && inserted > 0 && rounds > 0)
        {
            if (before.Contains('\n')) kept = FindKept(Line, before, after);
            if (kept.Count == 0) kept = FindKept(Word, before, after);
        }
        if (kept.Count == 0)
        {
            all.Add(new(place, Utf16.CountCodepoints(before), Utf16.CountCodepoints(after)));
            return;
        }
        var (old, now) = (0, 0);
        foreach (var (nextOld, nextNow) in kept)
        {
            Compare(before[old..nextOld], after[now..nextNow], place, rounds - 1);
            place += Utf16.CountCodepoints(before[old..nextOld]);
            (old, now) = (nextOld, nextNow);
        }
        Compare(before[old..], after[now..], place, rounds - 1);
    }

    /// <summary>Where pieces begin that both texts have once, and in the same order: as many as can be.</summary>
    static List<(int Old, int New)> FindKept(Regex piece, ReadOnlySpan<char> before, ReadOnlySpan<char> after)
    {
        const int None = -1, Several = -2;
        var pieces = new Dictionary<string, (int Old, int New)>();
        var bySpan = pieces.GetAlternateLookup<ReadOnlySpan<char>>();
        foreach (var found in piece.EnumerateMatches(before))
        {
            ref var places = ref CollectionsMarshal.GetValueRefOrAddDefault(bySpan, before.Slice(found.Index, found.Length), out var isKnown);
            places = (isKnown ? Several : found.Index, None);
        }
        foreach (var found in piece.EnumerateMatches(after))
        {
            ref var places = ref CollectionsMarshal.GetValueRefOrNullRef(bySpan, after.Slice(found.Index, found.Length));
            if (!Unsafe.IsNullRef(ref places)) places.New = places.New == None ? found.Index : Several;
        }
        return LongestInOrder([.. pieces.Values.Where(static places => places is { Old: >= 0, New: >= 0 }).OrderBy(static places => places.Old)]);
    }

    /// <summary>Leaves out as few as possible, so that the new places rise, too.</summary>
    static List<(int Old, int New)> LongestInOrder((int Old, int New)[] pieces)
    {
        // For each length, the row that ends first; and for each piece, the one before it in its row.
        var (ends, previous) = (new List<int>(), new int[pieces.Length]);
        for (var i = 0; i < pieces.Length; i++)
        {
            var (low, high) = (0, ends.Count);
            while (low < high)
            {
                var middle = (low + high) / 2;
                if (pieces[ends[middle]].New < pieces[i].New) low = middle + 1;
                else high = middle;
            }
            previous[i] = low > 0 ? ends[low - 1] : -1;
            if (low == ends.Count) ends.Add(i);
            else ends[low] = i;
        }
        var row = new List<(int, int)>(ends.Count);
        for (var i = ends.Count > 0 ? ends[^1] : -1; i >= 0; i = previous[i]) row.Add(pieces[i]);
        row.Reverse();
        return row;
    }

    [GeneratedRegex(".+")]
    private static partial Regex Line { get; }

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word { get; }
}
