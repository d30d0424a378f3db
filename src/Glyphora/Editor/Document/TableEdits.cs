using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Halvane;

/// <summary>A table consists of many pieces of markup, which no edit may part. Each method gets all annotations of a document, in their order.</summary>
static partial class TableEdits
{
    [GeneratedRegex(@"(\\(hline|hdashline|midrule)\s*)+")] private static partial Regex DrawnLine { get; }

    /// <summary>Leaves no table in parts, whatever an edit takes out.</summary>
    public static void KeepWhole(List<SourceAnnotation> annotations, in EditShape edit)
    {
        if (edit.Removed > 0)
        {
            var tables = FindWhole(CollectionsMarshal.AsSpan(annotations), edit.Start, edit.Start + edit.Removed);
            if (tables.Count > 0) annotations.RemoveAll(one => one.IsOfTable && one.start == one.end && tables.Exists(table => table.Has(one)));
            KeepEnds(CollectionsMarshal.AsSpan(annotations), edit);
        }
        KeepBracesInPairs(CollectionsMarshal.AsSpan(annotations), edit);
    }

    /// <summary>
    /// The order of the first markup at its place that a text is typed before, as in a last cell, or on a line above the first table; null if it goes behind all of it.
    /// </summary>
    public static long? FindMarkupBehind(
        Span<SourceAnnotation> all, in EditShape edit, ReadOnlySpan<char> added, ReadOnlySpan<SourceAnnotation> inserted, bool isLast)
    {
        if (added.EndsWith('\n') && IsBeforeFirst(all, edit)) return long.MinValue;
        if (added.StartsWith('\n') && !HasLineBelow(all, edit.Start)) return null;
        var (beginsBehindCell, endsBeforeCell) = (false, false);
        foreach (ref readonly var one in inserted)
        {
            beginsBehindCell |= one.start == 0 && PartsCells(one);
            endsBeforeCell |= one.end == edit.Inserted && PartsCells(one);
        }
        return FindEnd(all, edit, isLast, beginsBehindCell, endsBeforeCell);
    }

    public static bool BeginsAt(ReadOnlySpan<SourceAnnotation> all, int place)
    {
        foreach (ref readonly var one in all)
        {
            if (one.start > place) break;
            if (one.start == place && one.TableMarkup is { } markup && Begins(markup)) return true;
        }
        return false;
    }

    /// <summary>Whether a table that ends at a place has a line of text below it. Without one, a line end that is typed there begins it.</summary>
    static bool HasLineBelow(ReadOnlySpan<SourceAnnotation> all, int place)
    {
        var below = -1;
        foreach (ref readonly var one in all)
        {
            if (one.start > place) break;
            if (one.start < place || one.TableMarkup is not { } markup) continue;
            if (markup.StartsWith('}')) return false;
            if (one.end > place && markup == "") below = one.end;
        }
        return below >= 0 && !BeginsAt(all, below);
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

    /// <summary>Whether a line is typed before a table that begins the text: there is no other place for one.</summary>
    static bool IsBeforeFirst(Span<SourceAnnotation> all, in EditShape edit) => edit is { Start: 0, Removed: 0 } && BeginsAt(all, 0);

    /// <summary>The tables in a range that go with it, and wouldn't be seen without their text. Who deletes that of a single cell may want to write another there.</summary>
    public static List<WholeTable> FindWhole(ReadOnlySpan<SourceAnnotation> all, int start, int end)
    {
        var (open, found, parts, lastPart) = (new Stack<(SourceAnnotation Markup, int Parts)>(), new List<WholeTable>(), 0, -1);
        foreach (ref readonly var one in all)
        {
            if (one.TableMarkup is not { } markup) continue;
            // What parts two cells comes before the end of a table in the first.
            var before = parts - (lastPart == one.start ? 1 : 0);
            if (one.start < one.end) (parts, lastPart) = PartsCells(one) ? (parts + 1, one.start) : (parts, lastPart);
            else if (Begins(markup)) open.Push((one, before));
            else if (Ends(markup) && open.TryPop(out var first))
            {
                var (from, to) = (first.Markup.start, one.start);
                if (from < to && start <= from && to <= end && (before > first.Parts || start < from || to < end))
                    found.Add(open.Count == 0 ? new(from, to, long.MinValue, long.MaxValue) : new(from, to, first.Markup.order, one.order));
            }
        }
        return found;
    }

    /// <summary>A table, and the orders of its first and its last markup: at the same places may stand that of a table around it.</summary>
    public readonly record struct WholeTable(int Start, int End, long FirstOrder, long LastOrder)
    {
        public bool Has(in SourceAnnotation markup) => Start <= markup.start && markup.end <= End
            && (markup.start > Start || markup.order >= FirstOrder) && (markup.end < End || markup.order <= LastOrder);
    }

    /// <summary>
    /// What parts the cells of a selection: who deletes their words, or types over them, means the table to stay as it is, and so does who goes on
    /// deleting at the edge of a cell. Whole rows may go.
    /// </summary>
    public static List<SourceAnnotation> FindBorders(ReadOnlySpan<SourceAnnotation> all, int start, int end)
    {
        var borders = new List<SourceAnnotation>();
        var (beginsWithRow, endsBeforeRow, beginsBehindRow, endsWithRow) = (false, false, false, false);
        foreach (ref readonly var one in all)
        {
            if (one.start > end) break;
            if (one.TableMarkup is not { } markup) continue;
            var (begins, ends, isOfRow) = (Begins(markup), Ends(markup), !markup.Contains('&'));
            if (begins || ends || markup == "")
            {
                // Some of it lies outside, or in a table within the cells.
                if (one.Overlaps(start, end)) return FindBordersOfLastRow(all, start, end);
                beginsWithRow |= begins && one.end == start;
                endsWithRow |= ends && one.start == end;
            }
            else if (PartsCells(one))
            {
                beginsWithRow |= isOfRow && one.end == start;
                endsBeforeRow |= isOfRow && one.end == end;
                beginsBehindRow |= isOfRow && one.start == start;
                endsWithRow |= isOfRow && one.start == end;
                if (start <= one.start && one.end <= end) borders.Add(one);
            }
        }
        return beginsWithRow && endsBeforeRow || beginsBehindRow && endsWithRow || FindWhole(all, start, end).Count > 0 ? [] : borders;
    }

    /// <summary>Who deletes from the text above a table into one of its rows leaves what is behind that in its columns.</summary>
    static List<SourceAnnotation> FindBordersOfLastRow(ReadOnlySpan<SourceAnnotation> all, int start, int end)
    {
        var rows = new Stack<List<SourceAnnotation>>();
        foreach (ref readonly var one in all)
        {
            if (one.TableMarkup is not { } markup || !one.Overlaps(start, end)) continue;
            var change = TabularParseRule.DepthChange(markup);
            if (change > 0) rows.Push([]);
            else if (change < 0 && !rows.TryPop(out _)) return [];
            else if (PartsCells(one) && rows.TryPeek(out var row))
                if (markup.Contains('&')) row.Add(one);
                else row.Clear();
        }
        return rows.Count != 1 || FindWhole(all, start, end).Exists(table => table.End == end) ? [] : rows.Peek();
    }

    /// <summary>The outermost tables that a range touches, as far as it does.</summary>
    public static List<(int Start, int End, bool HasLines)> FindTouched(ReadOnlySpan<SourceAnnotation> all, int start, int end)
    {
        var (found, depth, first, hasLines) = (new List<(int Start, int End, bool HasLines)>(), 0, 0, false);
        foreach (ref readonly var one in all)
        {
            if (one.TableMarkup is not { } markup || one.start < one.end) continue;
            var change = TabularParseRule.DepthChange(markup);
            if (change > 0 && depth++ == 0) (first, hasLines) = (one.start, markup.Contains('|'));
            if (change < 0 && --depth == 0 && Math.Max(first, start) is var from && Math.Min(one.start, end) is var to && from < to) found.Add((from, to, hasLines));
        }
        return found;
    }

    /// <summary>Whether a selection consists of whole rows, with or without what parts them from the others.</summary>
    public static bool AreRows(ReadOnlySpan<SourceAnnotation> all, int start, int end)
    {
        var (begins, ends) = (false, false);
        foreach (ref readonly var one in all)
        {
            if (one.start > end) break;
            if (one.TableMarkup is not { } markup) continue;
            var endsRow = EndsRow(one);
            begins |= one.end == start && (endsRow || Begins(markup)) || one.start == start && endsRow;
            ends |= one.start == end && (endsRow || Ends(markup)) || one.end == end && (endsRow || markup == "");
        }
        return begins && ends;
    }

    /// <summary>Whole rows that are selected, and what parts them from the others, at least on one side; null for anything else, and for a whole table.</summary>
    public static (TextSelection Rows, string? Before, string? Behind)? FindRows(ReadOnlySpan<SourceAnnotation> all, int start, int end)
    {
        if (!AreRows(all, start, end) || FindWhole(all, start, end).Count > 0) return null;
        var (before, behind) = (default(SourceAnnotation?), default(SourceAnnotation?));
        foreach (ref readonly var one in all)
        {
            if (!EndsRow(one)) continue;
            if (one.start == start && one.end <= end || one.end == start && before is null) before = one;
            if (one.end == end && one.start >= start || one.start == end && behind is null) behind = one;
        }
        // One that isn't selected is needed only where no other is.
        if (before?.end == start && behind is not null) before = null;
        if (behind?.start == end && before is not null) behind = null;
        return before is null && behind is null ? null
            : (new(before?.start ?? start, behind?.end ?? end), before?.prefix, behind?.prefix);
    }

    /// <summary>The table in which a place begins or ends a row, and the line between those as it is written, or nothing; null for other places.</summary>
    public static (ParseRule Rule, string Line, bool IsStart)? FindRowEdge(ReadOnlySpan<SourceAnnotation> all, int place)
    {
        var (open, begins, ends) = (new Stack<SourceAnnotation>(), false, false);
        foreach (ref readonly var one in all)
        {
            if (one.start > place) break;
            if (one.TableMarkup is not { } markup) continue;
            var (change, endsRow) = (DepthChange(markup), EndsRow(one));
            begins |= one.end == place && (endsRow || Begins(markup));
            ends |= one.start == place && (endsRow || Ends(markup));
            if (change > 0) open.Push(one);
            else if (change < 0 && one.start < place) open.TryPop(out _);
        }
        if (!begins && !ends || !open.TryPeek(out var table) || !Begins(table.prefix!) || table.prefix!.Contains(@"\caption")) return null;

        return (table.sourceRule!, FindLine(all, table), begins);
    }

    /// <summary>The line that is between all rows. A single one may be that below the names of the columns, unless there are others around the table.</summary>
    static string FindLine(ReadOnlySpan<SourceAnnotation> all, in SourceAnnotation table)
    {
        var (depth, rowEnds, line) = (0, 0, @"\hline ");
        foreach (ref readonly var one in all)
        {
            if (one.TableMarkup is not { } markup || depth == 0 && (one.start, one.order) != (table.start, table.order)) continue;
            depth += TabularParseRule.DepthChange(markup);
            if (depth == 0) break;
            if (depth > 1 || !EndsRow(one)) continue;
            if (DrawnLine.Match(markup) is not { Success: true, Value: var drawn }) return "";
            (rowEnds, line) = (rowEnds + 1, drawn.TrimEnd() + " ");
        }
        return rowEnds > 1 || table.prefix!.Contains('|') || table.prefix.Contains(@"\hline") ? line : "";
    }

    /// <summary>Draws a line between rows that come into a table with lines.</summary>
    public static void AddLines(List<SourceAnnotation> rows, string line)
    {
        rows.Sort(SourceAnnotation.CompareAnnotations);
        var depth = 0;
        foreach (ref var one in CollectionsMarshal.AsSpan(rows))
        {
            if (one.TableMarkup is not { } markup) continue;
            depth += TabularParseRule.DepthChange(markup);
            if (depth == 0 && EndsRow(one) && markup.Trim() == @"\\") one.prefix = @"\\" + line;
        }
    }

    /// <summary>The innermost table that a selection lies in; null for other places.</summary>
    public static OpenTable? FindTable(ReadOnlySpan<SourceAnnotation> all, in TextSelection selection)
    {
        var (open, between) = (new Stack<OpenTable>(), default(SourceAnnotation?));
        foreach (ref readonly var one in all)
        {
            if (one.TableMarkup is not { } markup) continue;
            // What begins and ends at one place comes before the character there.
            if (between is { } passed && passed.start < one.start) Part(passed);
            if (PartsCells(one)) between = one;
            else if (TabularParseRule.DepthChange(markup) is var change && change > 0) open.Push(new(one.end));
            else if (change < 0 && open.TryPop(out var table))
            {
                table.EndCell(one.start, endsRow: true);
                if (table.Cells[0].Start <= selection.Start && selection.End <= one.start) return table;
            }
        }
        return null;

        void Part(in SourceAnnotation separator)
        {
            if (open.TryPeek(out var table))
            {
                table.EndCell(separator.start, EndsRow(separator));
                table.CellStart = separator.end;
            }
            between = null;
        }
    }

    /// <summary>A table while its markup is read.</summary>
    public sealed class OpenTable(int start)
    {
        int cellsOfRow;

        public int CellStart { get; set; } = start;

        /// <summary>One after the other.</summary>
        public List<TextSelection> Cells { get; } = [];
        public List<TextSelection> Rows { get; } = [];

        /// <summary>The most cells that a row has.</summary>
        public int Columns { get; private set; }

        public void EndCell(int end, bool endsRow)
        {
            Cells.Add(new(CellStart, end));
            Columns = Math.Max(Columns, ++cellsOfRow);
            if (!endsRow) return;
            Rows.Add(new(Cells[^cellsOfRow].Start, end));
            cellsOfRow = 0;
        }
    }

    /// <summary>Whether a table's first row ends at a place, with a line below it: those are the names of the columns, and the line stays with them.</summary>
    public static bool EndsNames(ReadOnlySpan<SourceAnnotation> all, int place)
    {
        var isFirst = new Stack<bool>();
        foreach (ref readonly var one in all)
        {
            if (one.start > place) break;
            if (one.TableMarkup is not { } markup) continue;
            var change = TabularParseRule.DepthChange(markup);
            if (change > 0) isFirst.Push(true);
            else if (change < 0) isFirst.TryPop(out _);
            else if (EndsRow(one) && isFirst.TryPop(out var first))
            {
                if (one.start == place) return first && markup.Trim().LastIndexOf('\\') > 1;
                isFirst.Push(false);
            }
        }
        return false;
    }

    /// <summary>Whether the end of a row is written at a place: the last one may have none.</summary>
    public static bool HasEndOfRow(ReadOnlySpan<SourceAnnotation> all, int place)
    {
        foreach (ref readonly var one in all)
            if (one.start == place && one.TableMarkup is { } markup && markup.AsSpan().TrimStart().StartsWith(@"\\")) return true;
        return false;
    }

    /// <summary>The rows of a selection or around a caret, as <see cref="FindRows"/> has them, if there is no word in them; null for others.</summary>
    public static (TextSelection Rows, string? Before, string? Behind)? FindEmptyRows(ReadOnlySpan<SourceAnnotation> all, int start, int end)
    {
        // The end of the row before is selected along with them, or their own.
        foreach (ref readonly var one in all)
            if (one.start == start && one.end <= end && EndsRow(one))
            {
                start++;
                break;
            }
        for (var i = all.Length - 1; i >= 0; i--)
            if (all[i].end == end && all[i].start >= start && EndsRow(all[i]))
            {
                end--;
                break;
            }
        for (var i = all.Length - 1; i >= 0; i--)
            if (all[i].end == start && PartsCells(all[i]) && !EndsRow(all[i])) start = all[i].start;
        foreach (ref readonly var one in all)
            if (one.start == end && PartsCells(one) && !EndsRow(one)) end = one.end;

        var (begins, words) = (false, end - start);
        foreach (ref readonly var one in all)
        {
            begins |= one.end == start && (EndsRow(one) || one.TableMarkup is { } markup && Begins(markup));
            if (start <= one.start && one.end <= end && PartsCells(one)) words--;
        }
        return begins && words == 0 ? FindRows(all, start, end) : null;
    }

    /// <summary>Whether a selection lies in cells or a caption, and isn't the whole of a table.</summary>
    public static bool IsInside(ReadOnlySpan<SourceAnnotation> all, int start, int end)
    {
        var depth = 0;
        foreach (ref readonly var one in all)
            if (one.start <= start && one.TableMarkup is { } markup && DepthChange(markup) is var change && (change > 0 || one.start < start)) depth += change;
        return depth > 0 && FindWhole(all, start, end).Count == 0;
    }

    /// <summary>Who deletes from a table into the text beside it means neither of its ends: without one, that text would become a cell, or the markup text.</summary>
    static void KeepEnds(Span<SourceAnnotation> all, in EditShape edit)
    {
        var (open, end) = (new Stack<int>(), edit.Start + edit.Removed);
        for (var i = 0; i < all.Length; i++)
        {
            if (all[i].TableMarkup is not { } markup || all[i].start != all[i].end) continue;
            if (all[i].start <= edit.Start || all[i].start >= end) continue;
            if (Begins(markup)) open.Push(i);
            else if (Ends(markup) && !open.TryPop(out _)) all[i].start = all[i].end = edit.Start;
        }
        foreach (var i in open) all[i].start = all[i].end = end;
    }

    /// <summary>A brace of a table's command would be text without the other: who deletes a caption's number keeps its words, and who deletes its end keeps it.</summary>
    static void KeepBracesInPairs(Span<SourceAnnotation> all, in EditShape edit)
    {
        var open = new Stack<int>();
        for (var i = 0; i < all.Length; i++)
        {
            if (all[i].TableMarkup is not { } markup) continue;
            if (markup.StartsWith('}') && open.TryPop(out var first) && all[first].IsReachedBy(edit) != all[i].IsReachedBy(edit))
            {
                if (all[first].IsReachedBy(edit)) all[i].prefix = markup[1..].TrimStart();
                else (all[i].start, all[i].end, all[i].replacement) = (edit.Start, edit.Start, "");
            }
            if (LatexSyntax.EndsInGroup(markup.AsSpan().TrimStart('}'))) open.Push(i);
        }
    }

    /// <summary>The rule of the table in a cell of which a text is put; null for one outside, in a caption, in place of the table, or that begins a line beside it.</summary>
    public static ParseRule? FindRuleOfCell(ReadOnlySpan<SourceAnnotation> all, int place, int removed, string text)
    {
        if (removed > 0 && FindWhole(all, place, place + removed).Count > 0) return null;
        var open = new Stack<SourceAnnotation>();
        foreach (ref readonly var one in all)
        {
            if (one.start > place) break;
            if (one.TableMarkup is not { } markup || DepthChange(markup) is var change && change == 0) continue;
            if (change > 0) open.Push(one);
            else if (one.start < place) open.TryPop(out _);
            else if (Ends(markup) && text.StartsWith('\n') && !HasLineBelow(all, place)) return null;
        }
        var isAbove = place == 0 && text.EndsWith('\n');
        return isAbove || open.Any(static one => one.prefix!.Contains(@"\caption")) ? null : open.FirstOrDefault().sourceRule;
    }

    /// <summary>How many more tables, captions and other groups are open behind a piece of markup.</summary>
    public static int DepthChange(string markup) =>
        TabularParseRule.DepthChange(markup) + (LatexSyntax.EndsInGroup(markup.AsSpan().TrimStart('}')) ? 1 : 0) - (markup.StartsWith('}') ? 1 : 0);

    /// <summary>Not so a line break in a cell, or an escaped character.</summary>
    static bool PartsCells(in SourceAnnotation one) => one is { IsOfTable: true, prefix: not "", replacement: "\u2029" };

    static bool EndsRow(in SourceAnnotation one) => PartsCells(one) && !one.prefix!.Contains('&');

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

    static bool Begins(string markup) => markup.StartsWith(@"\begin{", StringComparison.Ordinal);
    static bool Ends(string markup) => markup.StartsWith(@"\end{", StringComparison.Ordinal);
}
