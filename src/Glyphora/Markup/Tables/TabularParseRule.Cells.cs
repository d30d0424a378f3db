/*
 * Turns the separators inside a table, along with \multicolumn and \multirow, into edits of the
 * text while filling a TableBuilder. A cell or row end first closes what is open in the builder,
 * then replaces the separator and the white space behind it by a paragraph break, and moves
 * lastBreakEnd and the next start behind that. Commands with content take out only their head and
 * push the closing brace onto closes, so the content goes on as ordinary text. A matcher that
 * returns the index it was given has taken nothing.
 */
using System.Globalization;

namespace Halvane;

partial class TabularParseRule
{
    /// <summary>The place moved back to the last word of the cell: nobody sees the space between them, and what is typed stands before it.</summary>
    int EndOfWords(ReadOnlySpan<char> text, int index)
    {
        // Text before the last break or match is already taken, so trimming must not reach into
        // it. With a start of 0 and "ab  &", the place moves from 4 to 2; with nothing in between
        // it stays.
        var start = Math.Max(lastBreakEnd, Walk?.LastMatchEnd ?? 0);
        return start < index ? start + text[start..index].TrimEnd(" \t").Length : index;
    }

    /// <summary>Ends a cell whose words end at one place, and whose separator at another.</summary>
    int EndCell(TableBuilder table, ReadOnlySpan<char> text, int index, int end)
    {
        // The cell must be finished while cellStart still names its beginning; the next line moves
        // that behind the separator.
        table.FinishCell(text, index);
        return table.cellStart = lastBreakEnd = Replace(index, LatexSyntax.SkipWhitespace(text, end), ParagraphBreak);
    }

    /// <summary>
    /// Takes the place where the words end and the place behind the break command. The cell is
    /// finished before the row, and the row before the prefix of the next one is read.
    /// </summary>
    int EndRow(TableBuilder table, ReadOnlySpan<char> text, int index, int end)
    {
        end = ReadBreakOptions(text, end, out var extraBelow);
        table.FinishCell(text, index);
        table.FinishRow(extraBelow);
        return StartNextRow(table, text, index, end);
    }

    /// <summary>The star and the extra space that may follow the end of a row.</summary>
    int ReadBreakOptions(ReadOnlySpan<char> text, int end, out LatexLength extraBelow)
    {
        // Stays zero when there is no bracket. A bracket with an unreadable length is still
        // passed, so it does not show up as text of the next row.
        extraBelow = default;
        if (end < text.Length && text[end] == '*') end++;
        if (groups.TryReadOptional(text, end, out var from, out var to, out end)) LatexSyntax.TryParseLength(text[from..to], out extraBelow);
        return end;
    }

    /// <summary>Takes out everything up to the next row, or to the end of the table, which parts nothing.</summary>
    int StartNextRow(TableBuilder table, ReadOnlySpan<char> text, int index, int end)
    {
        // Rules between the rows are read first, since they belong to the markup that is taken out
        // and the row starts only behind them.
        var next = ReadRowPrefix(table, text, end);
        table.StartRow(next);
        // Remembered for KillRow, which has to take this break back if the row after it is killed
        // and turns out to be the last.
        table.rowBreak = index;
        return EndsTable(table, text, next) ? Remove(index, next) : lastBreakEnd = Replace(index, next, ParagraphBreak);
    }

    /// <summary>
    /// Cuts a range short at its first ampersand, because that ends the cell: for a range from 10
    /// with "ab&amp;c" it gives 12. An ampersand right at the start, or inside braces, leaves the
    /// end as it was.
    /// </summary>
    internal override int EndBeforeMarker(ReadOnlySpan<char> text, int start, int end) =>
        CurrentTable is not null && GroupDepth == 0 && text[start..end].IndexOf('&') is > 0 and var length ? start + length : end;

    /// <summary>
    /// Drops the row from the builder and its markup from the text. No new break is put in, since
    /// the one before the row now serves the row that follows.
    /// </summary>
    int KillRow(TableBuilder table, ReadOnlySpan<char> text, int end)
    {
        table.DiscardRow();
        var start = table.rowStart;
        var next = ReadRowPrefix(table, text, end);
        // The last row takes the break before it along.
        if (EndsTable(table, text, next)) start = table.rowBreak;
        table.StartRow(next);
        return Remove(start, next);
    }

    /// <summary>Reads white space and the commands that stand between rows.</summary>
    int ReadRowPrefix(TableBuilder table, ReadOnlySpan<char> text, int index)
    {
        // Goes round once for each rule, and stops when ReadRule gets no further than the place it
        // was given.
        while (true)
        {
            index = LatexSyntax.SkipWhitespace(text, index);
            var next = ReadRule(table, LatexSyntax.CommandName(text, index), text, index);
            if (next <= index) return index;
            index = next;
        }
    }

    /// <summary>
    /// The name has to be the table's own: \end{tabular} does not end a tabular*.
    /// </summary>
    bool EndsTable(TableBuilder table, ReadOnlySpan<char> text, int index) =>
        LatexSyntax.IsCommand(text, index, "end", out var end) && groups.TryRead(text, end, out var from, out var to, out _)
        && text[from..to].SequenceEqual(table.environment);

    /// <summary>A line end is a space, an empty line a new paragraph.</summary>
    int MatchNewline(ReadOnlySpan<char> text, int index)
    {
        // Counts line ends, not characters, so "\r\n" is one and "\r\n\r\n" makes an empty line.
        var lineEnds = 0;
        var next = index;
        for (; next < text.Length && text[next] is '\n' or '\r' or ' ' or '\t'; next++)
            if (text[next] is '\n' or '\r' && !UnicodeData.IsCrlfAt(text, next)) lineEnds++;

        // Before a boundary the white space vanishes. A separator that follows is taken in the
        // same step, so that one edit covers both; other boundaries, such as a rule or the table's
        // end, are left to their own match.
        if (IsBoundaryAt(text, next))
        {
            index = EndOfWords(text, index);
            if (CurrentTable is not { } table || GroupDepth > 0) return Remove(index, next);
            return text[next..] switch
            {
                ['&', ..] => EndCell(table, text, index, next + 1),
                ['\\', '\\', ..] => EndRow(table, text, index, next + 2),
                _ => Remove(index, next),
            };
        }
        // A single line end also becomes a paragraph break when a table begins behind it, since a
        // table stands on a line of its own.
        if (lineEnds < 2 && !BeginsTable(text, next)) return Replace(index, next, " ");
        return lastBreakEnd = Replace(index, next, ParagraphBreak);
    }

    static bool BeginsTable(ReadOnlySpan<char> text, int index)
    {
        text = text[index..];
        return text.StartsWith(@"\begin{") && text.IndexOf('}') is var close && close > 0 && IsTableEnvironment(text[@"\begin{".Length..close]);
    }

    /// <summary>Here ends a cell, a group or the text: white space before it isn't shown.</summary>
    bool IsBoundaryAt(ReadOnlySpan<char> text, int index)
    {
        if (index >= text.Length) return true;
        // Only the brace that closes the innermost open group counts, found by its position; any
        // other is text.
        if (text[index] == '}') return closes is [.., var expected] && expected.Position == index;
        // Inside an open caption, and outside of tables, nothing but a closing brace or the end of
        // the text is a boundary.
        if (CurrentTable is not { } table || caption is not null) return false;
        if (text[index] == '&') return GroupDepth == 0;
        if (text[index] != '\\') return false;
        if (index + 1 < text.Length && text[index + 1] == '\\') return true;
        var name = LatexSyntax.CommandName(text, index);
        return name is "tabularnewline" or "kill" || IsRuleCommand(name) || EndsTable(table, text, index);
    }

    /// <summary>
    /// Reads count, column and content: \multicolumn{2}{c}{Sum} sets a span of 2 and leaves "Sum"
    /// as text. The builder's span is set only after all three groups and the count were read.
    /// </summary>
    int MatchMultiColumn(TableBuilder table, ReadOnlySpan<char> text, int index, int end)
    {
        if (!groups.TryRead(text, end, out var countStart, out var countEnd, out end)
            || !groups.TryRead(text, end, out var specStart, out var specEnd, out end)
            || !groups.TryRead(text, end, out var start, out var close, out _) || !TryReadInteger(text[countStart..countEnd], out var count))
        {
            LatexSyntax.Warn(table.warnings, @"a \multicolumn it cannot read");
            return index;
        }
        var (columns, rules) = (new List<TableColumnSpec>(), new List<TableVerticalRule>());
        LatexSyntax.ParseColumnSpec(text[specStart..specEnd], columns, rules, table.warnings);
        // A count below 1 still covers the cell itself.
        table.spanColumns = Math.Max(1, count);
        table.spanSpec = columns is [var first, ..] ? first : null;
        (table.spanLeftRule, table.spanRightRule) = (rules[0], rules[^1]);
        return OpenContent(text, index, start, close);
    }

    int MatchMultiRow(TableBuilder table, ReadOnlySpan<char> text, int index, int end)
    {
        // Order of the parts: position, row count, something optional, a group, something
        // optional, content. The three between count and content are passed over unread.
        var position = groups.TryReadOptional(text, end, out var from, out var to, out end) ? text[from..to].Trim() : default;
        if (!groups.TryRead(text, end, out var countStart, out var countEnd, out end)) return Fail();
        groups.TryReadOptional(text, end, out _, out _, out end);
        if (!groups.TryRead(text, end, out _, out _, out end)) return Fail();
        groups.TryReadOptional(text, end, out _, out _, out end);
        if (!groups.TryRead(text, end, out var start, out var close, out _)) return Fail();

        // With a count of zero or one that is no number, the content is still opened, but as a
        // plain cell.
        if (TryReadInteger(text[countStart..countEnd], out var count) && count != 0)
        {
            // The limit of 32767 either way also keeps Math.Abs from overflowing. A count of 3
            // gives 3 rows and offset 0; -3 gives 3 rows and offset -2.
            count = Math.Clamp(count, -short.MaxValue, short.MaxValue);
            table.rowSpanAlign = position switch
            {
                "t" => TableCellVerticalAlign.Top,
                "b" => TableCellVerticalAlign.Bottom,
                _ => TableCellVerticalAlign.Middle,
            };
            // A negative count reaches up from this row.
            (table.spanRows, table.rowOffset) = (Math.Abs(count), Math.Min(0, count + 1));
        }
        return OpenContent(text, index, start, close);

        int Fail()
        {
            LatexSyntax.Warn(table.warnings, @"a \multirow it cannot read");
            return index;
        }
    }

    static bool TryReadInteger(ReadOnlySpan<char> text, out int value) =>
        int.TryParse(text.Trim(), NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    /// <summary>Takes out a command up to its content, which goes on as text until its brace.</summary>
    int OpenContent(ReadOnlySpan<char> text, int index, int start, int close, string inserted = "")
    {
        // The brace is noted by its position in the text, which is what IsBoundaryAt compares
        // with.
        closes.Add(new(close, CloseKind.Group));
        return Replace(index, LatexSyntax.SkipWhitespace(text, start), inserted);
    }
}
