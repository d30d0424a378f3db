namespace Halvane;

/// <summary>The tables of a text, read once from its markup. All questions about them are asked here, by the places that are seen.</summary>
sealed class TableMap
{
    /// <summary>The outer before the inner.</summary>
    readonly List<TableScope> scopes = [];
    readonly List<TableBorder> borders = [];

    /// <summary>Those around tables and captions, that only their markup has.</summary>
    readonly List<int> lineEnds = [];

    public static TableMap None { get; } = new([]);

    /// <param name="all">The annotations of the text, in their order.</param>
    public TableMap(ReadOnlySpan<SourceAnnotation> all)
    {
        var (pieces, open) = (new List<(int Start, int End, int Index)>(), new List<TableScope>());
        for (var i = 0; i < all.Length; i++)
        {
            if (!all[i].IsOfTable) continue;
            // What begins and ends at one place comes before the character there. The others are in their order.
            var (piece, place) = ((all[i].start, all[i].end, i), pieces.Count);
            while (place > 0 && pieces[place - 1].CompareTo(piece) > 0) place--;
            pieces.Insert(place, piece);
        }
        foreach (var (_, _, index) in pieces)
        {
            ref readonly var piece = ref all[index];
            var (markup, isEnd) = (piece.prefix!, piece.prefix!.StartsWith(@"\end{", StringComparison.Ordinal));
            if ((isEnd || markup.StartsWith('}')) && open.FindLastIndex(scope => scope.IsInBraces != isEnd) is >= 0 and var closed)
            {
                open[closed].Close(piece, index);
                open.RemoveRange(closed, open.Count - closed);
            }
            if (TableEdits.PartsCells(piece))
            {
                borders.Add(new(piece.start, markup));
                open.FindLast(static scope => scope.IsTable)?.Add(borders[^1]);
            }
            else if (markup == "" && piece.start < piece.end) lineEnds.Add(piece.start);
            if (!markup.StartsWith(@"\begin{") && !LatexSyntax.EndsInGroup(markup.AsSpan().TrimStart('}'))) continue;
            var table = open.FindLast(static scope => scope.IsTable);
            open.Add(new(piece, index, isOutermost: open.TrueForAll(static scope => scope.IsInBraces)));
            table?.AddWithin(open[^1]);
            scopes.Add(open[^1]);
        }
    }

    public IReadOnlyList<TableScope> Scopes => scopes;

    /// <summary>The innermost table that a selection lies in; null for other places.</summary>
    public TableScope? FindAround(in TextSelection selection)
    {
        var (start, end) = (selection.Start, selection.End);
        return scopes.FindLast(scope => scope.IsTable && scope.Contains(start) && scope.Contains(end));
    }

    /// <summary>The outermost tables that a range touches, as far as it does.</summary>
    public List<(int Start, int End, TableScope Table)> FindTouched(int start, int end) =>
    [
        .. scopes.Where(scope => scope.IsTable && scopes.Find(other => other.IsTable && other.Contains(scope.Start)) == scope)
            .Select(scope => (Start: Math.Max(scope.Start, start), End: Math.Min(scope.End, end), scope)).Where(static touched => touched.Start < touched.End),
    ];

    /// <summary>The tables in a range that go with it, and wouldn't be seen without their text. Who deletes that of a single cell may want to write another there.</summary>
    public List<TableScope> FindWhole(int start, int end) => scopes.FindAll(scope =>
        !scope.IsInBraces && scope.Start < scope.End && start <= scope.Start && scope.End <= end
        && (start < scope.Start || scope.End < end || BordersIn(start, end).Count > 0));

    public bool BeginsAt(int place) => scopes.Exists(scope => !scope.IsInBraces && scope.Start == place);

    /// <summary>Whether a table that ends at a place has a line of text below it. Without one, a line end that is typed there begins it.</summary>
    public bool HasLineBelow(int place) =>
        lineEnds.Contains(place) && !BeginsAt(place + 1) && !scopes.Exists(scope => scope.IsInBraces && scope.End == place);

    /// <summary>The table or the caption that a place is in, or whatever else has its words in a cell; null outside of any.</summary>
    public TableScope? FindCellAt(int place) => scopes.FindLast(scope => !scope.IsFloat && scope.Contains(place));

    public bool HasCellAt(int place) => FindCellAt(place) is not null;

    /// <summary>Whether a selection lies in cells or a caption, and isn't the whole of a table.</summary>
    public bool HasInside(int start, int end) => HasCellAt(start) && !FindWhole(start, end).Exists(table => table.Contains(start));

    /// <summary>The rule of the table in a cell of which a text is put; null for one outside, in a caption, in place of the table, or that begins a line beside it.</summary>
    public ParseRule? FindRuleOfCell(int place, int removed, string text)
    {
        if (removed > 0 && FindWhole(place, place + removed).Count > 0 || place == 0 && text.EndsWith('\n')) return null;
        if (text.StartsWith('\n') && scopes.Exists(scope => scope.IsTable && scope.End == place) && !HasLineBelow(place)) return null;
        var around = scopes.FindAll(scope => !scope.IsFloat && scope.Contains(place));
        return around.Exists(static scope => scope.IsCaption) ? null : around.LastOrDefault()?.Rule;
    }

    /// <summary>The table in which a place begins or ends a row; null for other places.</summary>
    public (TableScope Table, bool IsStart)? FindRowEdge(int place)
    {
        var isStart = BeginsRow(place);
        return (isStart || EndsRow(place)) && scopes.FindLast(scope => !scope.IsFloat && scope.Contains(place)) is { IsTable: true } table
            ? (table, isStart) : null;
    }

    /// <summary>Whether a table's first row ends at a place, with a line below it: those are the names of the columns, and the line stays with them.</summary>
    public bool EndsNames(int place) => scopes.Exists(scope =>
        scope.IsTable && scope.Borders.Find(static border => border.EndsRow) is { } first && first.Start == place && first.Markup.Trim().LastIndexOf('\\') > 1);

    /// <summary>Whether a selection consists of whole rows, with or without what parts them from the others.</summary>
    public bool AreRows(int start, int end) =>
        (BeginsRow(start) || RowEndAt(start) is not null) && (EndsRow(end) || RowEndAt(end - 1) is not null || lineEnds.Contains(end - 1));

    /// <summary>Whole rows that are selected, and what parts them from the others, at least on one side; null for anything else, and for a whole table.</summary>
    public (TextSelection Rows, string? Before, string? Behind)? FindRows(int start, int end)
    {
        if (!AreRows(start, end) || FindWhole(start, end).Count > 0) return null;
        var (before, behind) = start < end ? (RowEndAt(start), RowEndAt(end - 1)) : default;
        // One that isn't selected is needed only where no other is.
        if (before is null && behind is null && (behind = RowEndAt(end)) is null) before = RowEndAt(start - 1);
        return before is null && behind is null ? null : (new(before?.Start ?? start, behind?.End ?? end), before?.Markup, behind?.Markup);
    }

    /// <summary>The rows of a selection or around a caret, as <see cref="FindRows"/> has them, if there is no word in them; null for others.</summary>
    public (TextSelection Rows, string? Before, string? Behind)? FindEmptyRows(int start, int end)
    {
        // The end of the row before is selected along with them, or their own.
        if (start < end && RowEndAt(start) is not null) start++;
        if (start < end && RowEndAt(end - 1) is not null) end--;
        if (FindAround(new(start, end))?.Rows.FindAll(row => row.Start <= end && start <= row.End) is not [var first, ..] rows) return null;
        (start, end) = (first.Start, rows[^1].End);
        return BordersIn(start, end).Count == end - start ? FindRows(start, end) : null;
    }

    /// <summary>
    /// What stays of a range that somebody deletes or types over: he means the words in its cells, and only whole rows and tables go with them. Where it leads into a table or out
    /// of one, each part of it is for itself.
    /// </summary>
    public List<TextSelection> FindBorders(int start, int end)
    {
        var (whole, edges) = (FindWhole(start, end), new List<TextSelection>());
        foreach (var table in scopes)
            if (table.IsInBraces || whole.Contains(table)) continue;
            else if (start < table.Start && table.Start < end)
                edges.AddRange([new(table.IsOutermost ? table.Start - 1 : table.Start, table.Start), TextSelection.Caret(table.Rows.FindLast(row => row.Start <= end).Start)]);
            else if ((start < table.End || start == table.End && lineEnds.Contains(start)) && table.End < end)
                edges.AddRange([TextSelection.Caret(table.Rows.Find(row => start <= row.End).End), new(table.End, lineEnds.Contains(table.End) ? table.End + 1 : table.End)]);
        if (edges.Count > 0) return [.. edges.Distinct().OrderBy(static edge => (edge.Start, edge.End))];
        var areRows = BeginsRow(start) && RowEndAt(end - 1) is not null || RowEndAt(start) is not null && EndsRow(end);
        return areRows || whole.Count > 0 ? [] : BordersIn(start, end).ConvertAll(static border => new TextSelection(border.Start, border.End));
    }

    /// <summary>The end of the part of such a range that takes what is typed over it.</summary>
    public int FindEndOfFirstPart(int start, int end)
    {
        while (start < end && FindBorders(start, end) is [var border, ..]) end = border.Start;
        return end;
    }

    public List<TableBorder> BordersIn(int start, int end) => borders.FindAll(border => start <= border.Start && border.End <= end);
    TableBorder? RowEndAt(int place) => borders.Find(border => border.Start == place && border.EndsRow);
    bool BeginsRow(int place) => BeginsAt(place) || RowEndAt(place - 1) is not null;
    bool EndsRow(int place) => RowEndAt(place) is not null || scopes.Exists(scope => !scope.IsInBraces && scope.End == place);
}
