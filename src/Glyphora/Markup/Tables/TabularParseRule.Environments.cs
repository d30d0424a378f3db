/*
 * Opens and closes tables and the environments around them, and turns what was read into results.
 * MatchBegin pushes a TableBuilder or a Scope; MatchEnd closes the innermost table, or a scope
 * when no table is open. A finished table is taken off the stack, its closing markup is edited
 * out, and then its cells and captions are emitted with one shared TableSpec. BeginBlock and
 * EndBlock put blocks on lines of their own, relying on lastBreakEnd to tell where a break already
 * stands.
 */
namespace Halvane;

partial class TabularParseRule
{
    static bool IsTableEnvironment(ReadOnlySpan<char> name) => name is "tabular" or "tabular*" or "tabularx" or "tabulary" or "longtable";

    static bool IsScopeEnvironment(ReadOnlySpan<char> name) =>
        name is "table" or "table*" or "center" or "flushleft" or "flushright" or "threeparttable" or "adjustbox";

    /// <summary>1 for a command that begins a table, -1 for one that ends it.</summary>
    internal static int DepthChange(ReadOnlySpan<char> markup)
    {
        // Expects the markup to begin at the backslash. \begin{tabular} gives 1, \end{tabular}
        // gives -1, and \begin{center} or a broken group gives 0.
        var isBegin = LatexSyntax.IsCommand(markup, 0, "begin", out var next);
        return (isBegin || LatexSyntax.IsCommand(markup, 0, "end", out next)) && LatexSyntax.TryReadGroup(markup, next, out var start, out var end, out _)
            && IsTableEnvironment(markup[start..end]) ? isBegin ? 1 : -1 : 0;
    }

    /// <summary>Whether a table that is being typed has an end of its own. That of the table around it is none.</summary>
    static bool IsClosed(ReadOnlySpan<char> text, int index, StandingMarkup standing)
    {
        // The begin command is already passed, so typed starts at 1. Table commands in standing
        // markup are counted apart: once others falls below zero, the end of a table around this
        // one is reached, and the search stops.
        var (typed, others) = (1, 0);
        while (typed > 0 && others >= 0)
        {
            if (text[index..].IndexOf('\\') is not (>= 0 and var length)) return false;
            index += length;
            if (standing.IsText(index)) typed += DepthChange(text[index..]);
            else others += DepthChange(text[index..]);
            // Two backslashes are passed as a pair, or the second one followed by "end{tabular}"
            // would look like a command.
            index += text[index..].StartsWith(@"\\") ? 2 : 1;
        }
        return typed == 0;
    }

    /// <summary>In a table, two backslashes end a row, and others begin commands.</summary>
    internal override void FindOwnBackslashes(ReadOnlySpan<char> text, List<(int Start, int End)> parts)
    {
        // Pairs each end with the latest open begin, whatever their names, so nested tables give
        // nested parts. A part reaches through the backslash of its end command; a begin without
        // an end gives none.
        var open = new Stack<int>();
        for (var i = 0; text[i..].IndexOf('\\') is >= 0 and var length; i += text[i..].StartsWith(@"\\") ? 2 : 1)
        {
            i += length;
            var change = DepthChange(text[i..]);
            if (change > 0) open.Push(i);
            else if (change < 0 && open.TryPop(out var start)) parts.Add((start, i + 1));
        }
    }

    /// <summary>
    /// Returning the index leaves the command as text. That happens to a table still being typed
    /// that has no end yet, which would otherwise swallow what follows it.
    /// </summary>
    int MatchBegin(ReadOnlySpan<char> text, int index, int end)
    {
        if (!groups.TryRead(text, end, out var nameStart, out var nameEnd, out var next)) return index;
        var name = text[nameStart..nameEnd];
        if (IsTableEnvironment(name) && Standing is { } standing && standing.IsText(index) && !IsClosed(text, next, standing)) return index;
        if (IsTableEnvironment(name)) return BeginTable(text, index, name.ToString(), next);
        return IsScopeEnvironment(name) && CurrentTable is null ? BeginScope(text, index, name.ToString(), next) : index;
    }

    /// <summary>
    /// Inside a table only its own name ends it, so an \end{center} there does not close a scope
    /// around the table.
    /// </summary>
    int MatchEnd(ReadOnlySpan<char> text, int index, int end)
    {
        if (!groups.TryRead(text, end, out var nameStart, out var nameEnd, out var next)) return index;
        var name = text[nameStart..nameEnd];
        if (CurrentTable is { } table) return name.SequenceEqual(table.environment) ? EndTable(table, text, index, next) : index;
        return CurrentScope is { } scope && name.SequenceEqual(scope.name) ? EndScope(scope, text, index, next) : index;
    }

    int BeginTable(ReadOnlySpan<char> text, int index, string environment, int next)
    {
        // The builder for this table does not exist yet, so the warning goes to the one around it.
        if (tables.Count == MaxDepth)
        {
            LatexSyntax.Warn(CurrentTable!.warnings, $"more than {MaxDepth} tables inside each other");
            return index;
        }
        // A longtable brings its own placement, centred unless its option says otherwise; others
        // take that of the scopes around them.
        var isLong = environment == "longtable";
        var table = new TableBuilder(index, environment) { placement = isLong ? HorizontalAlignment.Center : CurrentPlacement };
        if (environment is "tabular*" or "tabularx" or "tabulary")
        {
            // A missing width group leaves the whole command as text, while an unreadable width
            // only gives a warning and the table goes on without one.
            if (!groups.TryRead(text, next, out var widthStart, out var widthEnd, out next)) return index;
            table.hasDeclaredWidth = LatexSyntax.TryParseLength(text[widthStart..widthEnd], out table.declaredWidth);
            if (!table.hasDeclaredWidth) LatexSyntax.Warn(table.warnings, "a table width it cannot read");
        }
        // The same bracket means placement for a longtable and vertical position for the others.
        // Letters that don't fit the kind are ignored.
        if (groups.TryReadOptional(text, next, out var start, out var end, out next))
            switch (text[start..end].Trim())
            {
                case "l" when isLong: table.placement = HorizontalAlignment.Left; break;
                case "r" when isLong: table.placement = HorizontalAlignment.Right; break;
                case "t" when !isLong: table.verticalPosition = TableCellVerticalAlign.Top; break;
                case "b" when !isLong: table.verticalPosition = TableCellVerticalAlign.Bottom; break;
            }
        // The last way out without a table: up to here neither tables nor the text has been
        // changed.
        if (!groups.TryRead(text, next, out start, out end, out next)) return index;
        LatexSyntax.ParseColumnSpec(text[start..end], table.columns, table.verticalRules, table.warnings);

        (table.contentStart, table.stretch, table.closeBase) = (next, arrayStretch, closes.Count);
        if (isLong) table.FindSections(text, next);
        tables.Add(table);
        table.StartSection(next);
        next = ReadRowPrefix(table, text, next);
        // No break stands before the first row, so rowBreak is the row's own start, and killing it
        // takes nothing further along.
        table.StartRow(table.rowBreak = next);
        BeginBlock(text, index, next);
        return next;
    }

    /// <summary>
    /// The table leaves the stack first, so that EndBlock judges what follows by the surroundings
    /// and not by the table just closed. Its results are emitted after the edits of its closing
    /// markup.
    /// </summary>
    int EndTable(TableBuilder table, ReadOnlySpan<char> text, int index, int next)
    {
        FinishTable(table, text, index, emit: false);
        RemoveSpace(text, index);
        next = EndBlock(text, index, next);
        EmitTable(table);
        return next;
    }

    void FinishTable(TableBuilder table, ReadOnlySpan<char> text, int index, bool emit = true)
    {
        // The last row needs no break behind it; what is still open there is finished as if one
        // stood there.
        if (table.HasOpenRow(text, index))
        {
            table.FinishCell(text, index);
            table.FinishRow();
        }
        tables.RemoveAt(tables.Count - 1);
        // Groups opened inside the table and never closed end with it; those from before closeBase
        // belong to the surroundings.
        if (closes.Count > table.closeBase) closes.RemoveRange(table.closeBase, closes.Count - table.closeBase);
        caption = null;
        if (emit) EmitTable(table);
    }

    void EmitTable(TableBuilder table)
    {
        // Built once, so that cells and captions point to the same object.
        var spec = table.Build();
        foreach (var (start, end, cell) in table.cells)
        {
            cell.table = spec;
            results.Add(new(start, end) { payload = cell });
        }
        foreach (var mark in table.captions) EmitCaption(mark, spec);
        // Only an outermost table serves the scopes; one inside a cell must not take the captions
        // meant for the table around it.
        if (CurrentTable is not null) return;
        // Between a float and its table there may be others that place or scale it.
        foreach (var scope in scopes)
        {
            // Captions written above the table were waiting for it. They are cleared so that a
            // second table in the scope doesn't get them again, and lastTable serves the captions
            // that come below.
            foreach (var mark in scope.pendingCaptions) EmitCaption(mark, spec);
            scope.pendingCaptions.Clear();
            scope.lastTable = spec;
        }
    }

    void EmitCaption(CaptionMark mark, TableSpec table) =>
        results.Add(new(mark.Start, mark.End) { payload = new TableCellSpec { table = table, isCaption = true } });

    /// <summary>The place moved back over the indentation.</summary>
    int IndentStart(ReadOnlySpan<char> text, int index)
    {
        while (index > lastBreakEnd && index != comment.End && text[index - 1] is ' ' or '\t') index--;
        return index;
    }

    /// <summary>Something stands before the place on its line.</summary>
    bool NeedsBreakBefore(ReadOnlySpan<char> text, int index)
    {
        var start = IndentStart(text, index);
        // A comment is not seen as something standing on the line, so the look goes on before its
        // start.
        if (start == comment.End) start = IndentStart(text, comment.Start);
        // At lastBreakEnd a break is already there, and a second one would leave an empty line.
        return start > lastBreakEnd && text[start - 1] is not ('\n' or '\r' or '\u2029');
    }

    /// <summary>Takes out the markup that opens a block and puts the block on a line of its own. Returns where the label went.</summary>
    int BeginBlock(ReadOnlySpan<char> text, int index, int end, string label = "")
    {
        // The break is no part of the block, so it takes the place of the backslash alone.
        var start = NeedsBreakBefore(text, index)
            ? Replace(index, index + 1, ParagraphBreak, BlockEdge.Start)
            : Replace(IndentStart(text, index), index + 1, "", BlockEdge.Start);
        // The rest of the opening markup goes in a second edit, which carries the label, so that
        // the label lies inside the block and the break outside.
        lastBreakEnd = Replace(start, end, label);
        return start;
    }

    /// <summary>Takes out the markup that closes a block, with its line end, and parts it from text that follows.</summary>
    int EndBlock(ReadOnlySpan<char> text, int index, int end)
    {
        end = LatexSyntax.SkipSpaces(text, end, Standing);
        // If spaces are left at this place, the line end behind them is not taken.
        blockEnd = end = text[end..] is [' ' or '\t', ..] ? end : AfterLineEnd(text, end);
        // Who begins a line behind the last table wants to see it before something stands there.
        var beginsLastLine = text[end - 1] is '\r' or '\n' && text[end..].IsWhiteSpace();
        // Without anything to see behind the block no break is needed. A text that ends in
        // "\end{tabular}" gets none; with one line end behind it, it does.
        if (!beginsLastLine && !NextVisible(text, end)) return Remove(index, end);
        return lastBreakEnd = Replace(index, end, ParagraphBreak, BlockEdge.End);
    }

    /// <summary>Skips spaces and a comment.</summary>
    static int SkipToLineEnd(ReadOnlySpan<char> text, int index)
    {
        index = LatexSyntax.SkipSpaces(text, index);
        return index < text.Length && text[index] == '%' ? LatexSyntax.EndOfLine(text, index) : index;
    }

    /// <summary>
    /// Takes at most one line end, with "\r\n" as one, so an empty line after it stays.
    /// </summary>
    static int AfterLineEnd(ReadOnlySpan<char> text, int index)
    {
        index = SkipToLineEnd(text, index);
        if (index < text.Length && text[index] == '\r') index++;
        if (index < text.Length && text[index] == '\n') index++;
        return index;
    }

    /// <summary>A command that shows nothing vanishes with its line, when it has one of its own.</summary>
    int ConsumeCommandLine(ReadOnlySpan<char> text, int index, int end)
    {
        end = SkipToLineEnd(text, end);
        if (NeedsBreakBefore(text, index)) return Remove(index, end);
        // The order matters: IndentStart has to run with the old lastBreakEnd before the second
        // argument moves it.
        return Remove(IndentStart(text, index), lastBreakEnd = AfterLineEnd(text, end));
    }

    /// <summary>Something to see follows before the next end of a cell, a table or the text.</summary>
    bool NextVisible(ReadOnlySpan<char> text, int index)
    {
        // Outside of tables, a percent sign is text.
        if (CurrentTable is null && CurrentScope is null) return !text[index..].IsWhiteSpace();
        // Passes over what shows nothing until something decides. After a table, "\label{a}" and
        // then "\end{table}" of the open scope give false, as the label is skipped and the end
        // closes the scope.
        while (true)
        {
            index = LatexSyntax.SkipWhitespace(text, index);
            if (index >= text.Length) return false;
            if (text[index] != '\\') return !IsBoundaryAt(text, index);

            var name = LatexSyntax.CommandName(text, index);
            var end = index + 1 + name.Length;
            if (name is "end") return !EndsOpenEnvironment(text, end);
            if (IsBoundaryAt(text, index)) return false;
            // Inside a table a command that is no boundary counts as visible; skipping goes on
            // only directly in a scope.
            if (CurrentScope is null || CurrentTable is not null) return true;
            if (name is not "centering" && (end = SkipScopeNoise(name, text, end)) < 0) return true;
            index = end;
        }
    }

    /// <summary>
    /// Looks at all open tables and scopes, not just the innermost.
    /// </summary>
    bool EndsOpenEnvironment(ReadOnlySpan<char> text, int index)
    {
        if (!groups.TryRead(text, index, out var start, out var end, out _)) return false;
        var name = text[start..end];
        foreach (var table in tables)
            if (name.SequenceEqual(table.environment)) return true;
        foreach (var scope in scopes)
            if (name.SequenceEqual(scope.name)) return true;
        return false;
    }
}
