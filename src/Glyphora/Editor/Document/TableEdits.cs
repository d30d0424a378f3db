using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

/// <summary>A table consists of many pieces of markup, which no edit may part. Each method gets all annotations of a document, in their order.</summary>
static class TableEdits
{
    /// <summary>Leaves no table in parts, whatever an edit takes out.</summary>
    public static void KeepWhole(List<SourceAnnotation> annotations, EditShape edit)
    {
        var removedEnd = edit.Start + edit.Removed;
        if (!CollectionsMarshal.AsSpan(annotations).Exists((in one) => one.IsOfTable && one.IsReachedBy(edit), edit.Start, removedEnd)) return;
        var tables = new TableMap(CollectionsMarshal.AsSpan(annotations));
        var whole = tables.FindWhole(edit.Start, removedEnd);
        // A cell over several columns goes with its row, or the next one would begin with it.
        whole.AddRange(tables.Scopes.Where(scope => scope.IsInBraces && edit.Start <= scope.Start && tables.BordersIn(scope.End, removedEnd).Count > 0));
        var takesLineEnd = whole.Exists(table => table.End == removedEnd && table.Last >= 0 && annotations[table.Last].prefix!.EndsWith('\n'));
        if (whole.Count > 0) annotations.RemoveAll(one => one.IsOfTable && one.start == one.end && whole.Exists(table => table.Has(one)));

        var all = CollectionsMarshal.AsSpan(annotations);
        // The line end behind a table stands in its markup, and parts the lines of the text.
        if (takesLineEnd)
            foreach (ref var one in all)
                if (one.TableMarkup == "" && one.start == removedEnd && one.end > one.start) one.prefix = "\n";
        foreach (var scope in new TableMap(all).Scopes)
        {
            var (first, last) = (scope.First, scope.Last);
            var (losesStart, losesEnd) = (all[first].IsReachedBy(edit), last >= 0 && all[last].IsReachedBy(edit));
            if (losesStart == losesEnd) continue;
            // Who deletes from a caption into the text behind it doesn't mean its end, and who deletes its number keeps its words.
            if (losesEnd) (all[last].start, all[last].end, all[last].replacement) = (edit.Start, edit.Start, "");
            else if (last >= 0) all[last].prefix = all[last].prefix![1..].TrimStart();
        }
    }

    /// <summary>
    /// The order of the first markup at its place that a text is typed before, as in a last cell, or on a line above the first table; null if it goes behind all of it.
    /// </summary>
    public static long? FindMarkupBehind(
        Span<SourceAnnotation> all, in EditShape edit, ReadOnlySpan<char> added, ReadOnlySpan<SourceAnnotation> inserted, bool isLast)
    {
        // There is no other place for a line before a table that begins the text.
        if (added.EndsWith('\n') && edit is { Start: 0, Removed: 0 } && new TableMap(all).BeginsAt(0)) return long.MinValue;
        if (added.StartsWith('\n') && !new TableMap(all).HasLineBelow(edit.Start)) return null;
        return FindEnd(all, edit, isLast, beginsBehindCell: inserted.Exists(PartsCells, end: 0), endsBeforeCell: inserted.Exists(PartsCells, start: edit.Inserted));
    }

    /// <summary>The same for the end of a caption, or of a last cell and not behind the table: that begins a line of its own.</summary>
    static long? FindEnd(Span<SourceAnnotation> all, in EditShape edit, bool isLast, bool beginsBehindCell, bool endsBeforeCell)
    {
        if (edit.Removed > 0) return null;
        var (endsTable, endsLine, endsGroup, first) = (false, false, false, long.MinValue);
        foreach (ref readonly var one in all)
        {
            if (one.start > edit.Start) break;
            if (one.TableMarkup is not { } markup || one.start != edit.Start) continue;
            // A table within a cell ends with that.
            if (one.end > one.start) endsLine |= markup == "" || PartsCells(one);
            // The only cell of a table may be empty.
            else if (TabularParseRule.DepthChange(markup) is var change && change > 0) (endsTable, endsGroup, first) = (false, false, one.order + 1);
            // A cell over several columns has its text in braces, and no other cell.
            else if (endsBeforeCell && LatexSyntax.EndsInGroup(markup)) return one.order;
            else if (beginsBehindCell && markup.StartsWith('}')) first = one.order + 1;
            else (endsTable, endsGroup) = (endsTable || change < 0, endsGroup || markup.StartsWith('}'));
        }
        return endsGroup || endsTable && (endsLine || isLast) ? first : null;
    }

    /// <summary>Draws a line between rows that come into a table with lines.</summary>
    public static void AddLines(List<SourceAnnotation> rows, string line)
    {
        var tables = new TableMap(CollectionsMarshal.AsSpan(rows));
        foreach (ref var one in CollectionsMarshal.AsSpan(rows))
            if (EndsRow(one) && one.prefix!.Trim() == @"\\" && tables.FindAround(TextSelection.Caret(one.start)) is null) one.prefix = @"\\" + line;
    }

    /// <summary>Gives rows that come into a table as many cells as that has columns: nobody could write into those that aren't there.</summary>
    /// <param name="table">The table.</param>
    /// <param name="text">The rows as they are seen.</param>
    /// <param name="rows">Their markup.</param>
    /// <param name="goesOn">The text begins with the end of a row that is there already.</param>
    /// <param name="leadsOn">It ends with the beginning of one.</param>
    /// <param name="caret">A place in the text, which stays with the words before it.</param>
    public static string FillRows(TableScope table, string text, List<SourceAnnotation> rows, bool goesOn, bool leadsOn, ref int caret)
    {
        var opening = SourceAnnotation.Replacing(0, 0, table.Rule, @"\begin{tabular}", "");
        var (added, columns, length) = (new TableMap([opening, .. rows]).Scopes[0], table.Columns, Utf16.CountCodepoints(text));
        var (all, borders, filled) = (added.Rows, new List<SourceAnnotation>(), new StringBuilder());
        // How many cells come in before each place.
        var before = new int[length + 2];
        var (read, place) = (0, 0);
        for (var i = goesOn ? 1 : 0; i < all.Count - (leadsOn ? 1 : 0); i++)
        {
            var (end, missing) = (Math.Min(all[i].End, length), added.CountMissing(i, columns));
            var next = read + Utf16.IndexOfCodepoint(text.AsSpan(read), end - place);
            filled.Append(text, read, next - read).Append('\u2029', missing);
            for (var cell = 0; cell < missing; cell++) borders.Add(Border(table.Rule, end + borders.Count, "&"));
            (before[end + 1], read, place) = (missing, next, end);
        }
        for (var i = 1; i < before.Length; i++) before[i] += before[i - 1];
        foreach (ref var one in CollectionsMarshal.AsSpan(rows))
            (one.start, one.end) = (one.start + before[one.start < one.end ? one.start + 1 : one.start], one.end + before[one.end]);
        rows.AddRange(borders);
        caret += before[caret];
        return filled.Append(text, read, text.Length - read).ToString();
    }

    /// <summary>What parts two cells, or with other markup two rows.</summary>
    public static SourceAnnotation Border(ParseRule rule, int place, string markup) => SourceAnnotation.Replacing(place, place + 1, rule, markup, "\u2029");

    /// <summary>Whether the end of a row is written at a place: the last one may have none.</summary>
    public static bool HasEndOfRow(ReadOnlySpan<SourceAnnotation> all, int place) =>
        all.Exists((in one) => one.start == place && one.TableMarkup is { } markup && markup.AsSpan().TrimStart().StartsWith(@"\\"), place, place);

    /// <summary>Not so a line break in a cell, or an escaped character.</summary>
    public static bool PartsCells(in SourceAnnotation one) => one is { IsOfTable: true, prefix: not "", replacement: "\u2029" };

    internal static bool EndsRow(in SourceAnnotation one) => PartsCells(one) && !one.prefix!.Contains('&');

    /// <summary>Takes a space before it along.</summary>
    public static bool EndsCell(in SourceAnnotation one)
    {
        if (one is not { TableMarkup: { } markup, replacement: "" or "\u2029" }) return false;
        var written = markup.AsSpan().TrimStart();
        return written is ['&', ..] or ['\\', '\\', ..] || written.StartsWith(@"\end{") || written.StartsWith(@"\tabularnewline");
    }

    /// <summary>Begins a cell or a caption, and takes a space behind it along.</summary>
    public static bool BeginsCell(in SourceAnnotation one, bool isInTable) => one is { TableMarkup: { } markup }
        && (isInTable && markup is not ("" or "{" or TabularParseRule.Nothing or ['}', ..]) && one.replacement is "" or " " or "\u2029" || markup.Contains(@"\caption"));
}
