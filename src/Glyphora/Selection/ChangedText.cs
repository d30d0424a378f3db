namespace Halvane;

/// <summary>Finds again what was selected in a text, after that was set to another one. Places are UTF-16 units.</summary>
static class ChangedText
{
    const int LongPiece = 64;

    /// <summary>As much of a piece as is still there; empty when nothing is.</summary>
    public static (int Start, int End) Follow(ReadOnlySpan<char> before, ReadOnlySpan<char> after, int start, int end)
    {
        var found = TryFindRoll(before, after, out var gone, out var came)
            ? Follow(came, Follow(gone, (start, end)))
            : FollowChanges(before, after, start, end);
        if (found.End - found.Start == end - start && after[found.Start..found.End].SequenceEqual(before[start..end])) return found;
        if (FindLines(before, after, start, end) is { } lines) return lines;
        // Any two texts have some letters in common, and what lies between these is no piece of the first one.
        return found.End - found.Start < LongPiece || TextSource.IsSamePassage(before, start, after, found.Start) ? found : (found.Start, found.Start);
    }

    /// <summary>What comes at the end of a piece is no part of it, and what takes the place of all of it neither.</summary>
    public static (int Start, int End) Follow(in EditShape edit, (int Start, int End) piece)
    {
        if (edit.Removed > 0 && piece.Start >= edit.Start && piece.End <= edit.Start + edit.Removed) return (edit.Start, edit.Start);
        return (edit.MapIndex(piece.Start), piece.End <= edit.Start ? piece.End : edit.MapIndex(piece.End));
    }

    static (int Start, int End) FollowChanges(ReadOnlySpan<char> before, ReadOnlySpan<char> after, int start, int end)
    {
        var (first, last) = FindFrame(before, after);
        after = after[first..last];
        var piece = (Start: Utf16.CountCodepoints(before[..start]), End: Utf16.CountCodepoints(before[..end]));
        var changes = TextChanges.Between(before, after).All;
        // The last one first: all of them count in the old text.
        for (var i = changes.Length - 1; i >= 0; i--) piece = Follow(new EditShape(changes[i].Start, changes[i].Removed, changes[i].Inserted), piece);
        return (first + Utf16.IndexOfCodepoint(after, piece.Start), first + Utf16.IndexOfCodepoint(after, piece.End));
    }

    /// <summary>What of the next text goes from the old one's first line to its last: new lines around these belong to no piece, however much has changed between them.</summary>
    static (int Start, int End) FindFrame(ReadOnlySpan<char> before, ReadOnlySpan<char> after)
    {
        var first = LineAt(before, 0);
        var last = LineAt(before, before.TrimEnd('\n').Length);
        var (start, end) = (-1, -1);
        foreach (var line in after.Split('\n'))
        {
            if (start < 0 && after[line].SequenceEqual(first)) start = line.Start.Value;
            if (after[line].SequenceEqual(last)) end = line.End.Value;
        }
        // Lines that have changed places are none that came.
        if (start < 0 || HasLine(before, LineAt(after, after[..start].TrimEnd('\n').Length))) start = 0;
        if (end < 0 || HasLine(before, LineAt(after, after.Length - after[end..].TrimStart('\n').Length))) end = after.Length;
        return start < end ? (start, end) : (0, after.Length);
    }

    static ReadOnlySpan<char> LineAt(ReadOnlySpan<char> text, int place)
    {
        var end = text[place..].IndexOf('\n');
        return text[(text[..place].LastIndexOf('\n') + 1)..(end < 0 ? text.Length : place + end)];
    }

    static bool HasLine(ReadOnlySpan<char> text, ReadOnlySpan<char> wanted)
    {
        foreach (var line in text.Split('\n'))
            if (text[line].SequenceEqual(wanted)) return true;
        return false;
    }

    /// <summary>Recognises a log that loses lines at one end and gets others at the other one, perhaps below a heading that stays.</summary>
    static bool TryFindRoll(ReadOnlySpan<char> before, ReadOnlySpan<char> after, out EditShape gone, out EditShape came)
    {
        var same = before[..before.CommonPrefixLength(after)].LastIndexOf('\n') + 1;
        var old = before[same..];
        var next = after[same..];
        for (var line = NextLine(old, 0); line > 0; line = NextLine(old, line))
            if (next.StartsWith(old[line..]))
            {
                (gone, came) = (new(same, line, 0), new(same + old.Length - line, 0, next.Length - (old.Length - line)));
                return true;
            }
        // The newest line may stand at the top as well.
        for (var line = old.LastIndexOf('\n'); line > 0; line = old[..line].LastIndexOf('\n'))
            if (next.EndsWith(old[..line]) && (next.Length == line || next[^(line + 1)] == '\n'))
            {
                (gone, came) = (new(same + line, old.Length - line, 0), new(same, 0, next.Length - line));
                return true;
            }
        gone = came = default;
        return false;

        static int NextLine(ReadOnlySpan<char> text, int from) =>
            text[from..].IndexOf('\n') is >= 0 and var length && from + length + 1 < text.Length ? from + length + 1 : -1;
    }

    /// <summary>Looks for the whole lines that a piece is in, as when a list is filtered or sorted: of several, the nearest.</summary>
    static (int Start, int End)? FindLines(ReadOnlySpan<char> before, ReadOnlySpan<char> after, int start, int end)
    {
        var from = before[..start].LastIndexOf('\n') + 1;
        var lines = before[from..(before[end..].IndexOf('\n') is >= 0 and var rest ? end + rest : before.Length)];
        var best = -1;
        for (var at = after.IndexOf(lines); at >= 0;)
        {
            var behind = at + lines.Length;
            if ((at == 0 || after[at - 1] == '\n') && (behind == after.Length || after[behind] == '\n') && (best < 0 || Math.Abs(at - from) < Math.Abs(best - from))) best = at;
            at = behind < after.Length && after[behind..].IndexOf(lines) is >= 0 and var next ? behind + next : -1;
        }
        return best < 0 ? null : (best + start - from, best + end - from);
    }
}
