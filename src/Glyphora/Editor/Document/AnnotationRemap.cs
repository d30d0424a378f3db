using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>Takes the annotations of a document along with an edit of its text: what is typed at an edge stays outside, and a list item goes with its line.</summary>
ref struct AnnotationRemap
{
    readonly EditShape edit;
    readonly int removedEnd;

    /// <summary>Where the edit begins the line that it ends on; -1 if that has begun before.</summary>
    readonly int lineStart;

    readonly bool endsLine;
    readonly bool bringsLines;
    readonly bool bringsStyles;
    readonly bool bringsItem, bringsLastItem;

    /// <summary>The edit deletes all there is, and not just the last letter.</summary>
    readonly bool deletesAll;

    /// <summary>A list item stays that has no text any more.</summary>
    readonly bool keepsItem;

    /// <summary>Whole lines go, up to another item: the first of them leaves nothing to keep its marker for.</summary>
    readonly bool dropsItems;

    /// <summary>The text goes before the markup at its place from this order on, which is that of a table.</summary>
    readonly long? markupBehind;

    /// <summary>The text brings a table, and that may end where the markup behind it stands.</summary>
    readonly bool bringsTable;

    bool hasJoinedItem;

    AnnotationRemap(List<SourceAnnotation> all, Rope text, in EditShape edit, ReadOnlySpan<char> added, ReadOnlySpan<SourceAnnotation> inserted)
    {
        this.edit = edit;
        var start = edit.Start;
        removedEnd = start + edit.Removed;
        var behind = text.GetCodepointAt(removedEnd);
        endsLine = behind is 0 or '\n';
        bringsStyles = inserted.Exists(static (in one) => one.IsStyle && !one.BeginsLine);
        bringsItem = inserted.Exists(static (in one) => one.BeginsLine && one.start == 0);
        bringsTable = inserted.Exists(static (in one) => one.IsOfTable && one.start == one.end);
        // A line end alone parts a line, or it brings an item along.
        bringsLines = added.Contains('\n') && (added.Length > 1 || bringsItem);
        // Who deletes the words of an item means to write others, unless he deletes its line, or all of the text at once. Of several lines, the last is what stays.
        deletesAll = edit is { Removed: > 1, Inserted: 0 } && edit.Removed == text.CodepointCount;
        keepsItem = edit is { Removed: > 0, Inserted: 0 } && text.GetCodepointAt(removedEnd - 1) != '\n' && !deletesAll
            && EndsInItem(text, edit, CollectionsMarshal.AsSpan(all));
        dropsItems = edit is { Removed: > 0, Inserted: 0 } && text.GetCodepointAt(removedEnd - 1) == '\n' && HasItemAt(removedEnd, CollectionsMarshal.AsSpan(all));
        // Below a table, only an item that is there tells that a line begins.
        lineStart = added.LastIndexOf('\n') is >= 0 and var lineBreak ? start + edit.Inserted - Utf16.CountCodepoints(added[(lineBreak + 1)..])
            : start == 0 || text.GetCodepointAt(start - 1) == '\n' || HasItemAt(start, CollectionsMarshal.AsSpan(all)) ? start : -1;
        bringsLastItem = lineStart > start && HasItemAt(lineStart - start, inserted);
        markupBehind = TableEdits.FindMarkupBehind(CollectionsMarshal.AsSpan(all), edit, added, inserted, isLast: behind == 0);
    }

    /// <summary>Whether the last line that an edit takes out is one of an item, or of a heading.</summary>
    static bool EndsInItem(Rope text, in EditShape edit, ReadOnlySpan<SourceAnnotation> all)
    {
        var line = edit.Start + edit.Removed;
        while (line > edit.Start && text.GetCodepointAt(line - 1) != '\n') line--;
        return all.Exists((in item) => item.BeginsLine && item.start <= line && line < item.end);
    }

    static bool HasItemAt(int start, ReadOnlySpan<SourceAnnotation> all) => all.Exists((in item) => item.start == start && item.BeginsLine, start, start);

    /// <param name="annotations">Those of the document. They aren't sorted any more after this.</param>
    /// <param name="text">The text before the edit.</param>
    /// <param name="edit">The edit.</param>
    /// <param name="added">Its text.</param>
    /// <param name="inserted">The annotations that come with that.</param>
    public static void Apply(List<SourceAnnotation> annotations, Rope text, in EditShape edit, ReadOnlySpan<char> added, ReadOnlySpan<SourceAnnotation> inserted)
    {
        TableEdits.KeepWhole(annotations, edit);
        if (edit is { Removed: > 0, Inserted: > 0 }) PartWhereTheyMeet(annotations, edit);
        var remap = new AnnotationRemap(annotations, text, edit, added, inserted);
        var all = CollectionsMarshal.AsSpan(annotations);
        var kept = 0;
        for (var i = 0; i < all.Length; i++)
        {
            ref var one = ref all[i];
            if (!(one.BeginsLine ? remap.TryMoveItem(ref one) : remap.TryMove(ref one))) continue;
            // Mostly all stay, and only their places change.
            if (kept < i) all[kept] = one;
            kept++;
        }
        annotations.RemoveRange(kept, annotations.Count - kept);
    }

    /// <summary>False when nothing is left of it.</summary>
    readonly bool TryMove(ref SourceAnnotation one)
    {
        if (one.order >= markupBehind && one.IsAtomic && one.start == edit.Start && one.end == edit.Start)
        {
            one.start = one.end = edit.Start + edit.Inserted;
            if (bringsTable) one.order |= SourceAnnotation.BehindInserted;
            return true;
        }
        if (bringsTable && one.IsAtomic && one.start == removedEnd && one.end == removedEnd && edit.Removed > 0) one.order |= SourceAnnotation.BehindInserted;
        // What is typed over a bold word is bold. Text that comes with its own styles has those.
        return bringsStyles && !one.IsAtomic ? one.TryRemap(edit with { Inserted = 0 }) && one.TryRemap(edit with { Removed = 0 }) : one.TryRemap(edit);
    }

    bool TryMoveItem(ref SourceAnnotation item)
    {
        if (item.start < edit.Start && item.end == edit.Start && lineStart < 0)
        {
            // What is typed behind the last item goes on with it.
            item.end += edit.Inserted;
            return true;
        }
        if (item.start < edit.Start || item.start > removedEnd) return item.TryRemap(edit);

        // Of the items that an edit joins, the first keeps its marker.
        var isJoined = edit.Removed > 0;
        if (isJoined && hasJoinedItem) return false;
        var isFirst = item.start == edit.Start;
        var isEmptyBehind = item.start == item.end && item.start >= removedEnd;
        if (dropsItems && item.start < removedEnd) return false;
        if (!isFirst && item.start < removedEnd && (item.end <= removedEnd || endsLine)) return false;
        // Several lines in place of one: it goes on with what is left of its line, or else with the first of them.
        var goesOnWithFirstLine = isFirst && bringsLines && (endsLine || item.end <= removedEnd);
        if (goesOnWithFirstLine && bringsItem) return false;
        // What is typed before its first letter belongs to it. One that moves up to another line is none any more.
        (item.start, item.end) = (goesOnWithFirstLine ? edit.Start : lineStart, Math.Max(item.end, removedEnd) + edit.Delta);
        if (item.start < 0 || bringsLastItem && !goesOnWithFirstLine || item.start == item.end && !keepsItem && (!isEmptyBehind || deletesAll)) return false;
        hasJoinedItem |= isJoined && !goesOnWithFirstLine;
        return true;
    }

    /// <summary>What replaces the end of a red word, or all of it, and the start of a blue one would be both. It is blue. So it is with code and a link.</summary>
    static void PartWhereTheyMeet(List<SourceAnnotation> all, in EditShape edit)
    {
        var (start, end) = (edit.Start, edit.Start + edit.Removed);
        for (var i = 0; i < all.Count && all[i].start < end; i++)
        {
            if (!all[i].IsStyle || all[i].BeginsLine || all[i].start <= start || all[i].end <= end) continue;
            for (var j = i - 1; j >= 0; j--)
            {
                var left = all[j];
                if (!left.IsStyle || left.start > start || left.end <= start || left.end > end) continue;
                if (left.modifier?.SignatureMatches(all[i].modifier) != true && !(left.IsTextOnly && all[i].IsTextOnly)) continue;
                all[j] = left with { end = start };
                if (left.start < start) continue;
                all.RemoveAt(j);
                i--;
            }
        }
    }
}
