namespace Halvane;

/// <summary>The cells and captions of a text's tables, in their order, with their places in it. Only markup tells which cells are a table, so they are read from that.</summary>
sealed class TableCells
{
    readonly List<(TextRange Place, AttributeParser.MarkupMatch Match)> cells = [];

    /// <summary>From its first cell or caption to the last.</summary>
    readonly Dictionary<TableSpec, TextRange> tables = [];

    TableCells() { }

    public static TableCells None { get; } = new();

    /// <param name="parser">Reads the markup.</param>
    /// <param name="markup">The lines with the tables as they are written.</param>
    /// <param name="text">The same as they are seen.</param>
    /// <param name="lines">Where they stand in the whole text.</param>
    /// <returns>Null where the markup doesn't say what is seen.</returns>
    public static TableCells? Read(AttributeParser parser, string markup, string text, List<TextRange> lines)
    {
        if (AttributedDocumentMarkup.Import(parser, markup, [], out var map) != text) return null;
        var read = new TableCells();
        foreach (var match in parser.CollectTableCells(markup)) read.Add(match, TextRange.Between(Find(match.range.start), Find(match.range.end)));
        return read;

        int Find(int index)
        {
            var (place, part) = (map.ToDocument(index), 0);
            while (place > lines[part].length) place -= lines[part++].length;
            return lines[part].start + place;
        }
    }

    void Add(in AttributeParser.MarkupMatch match, TextRange place)
    {
        cells.Add((place, match));
        var table = SpecOf(match).table!;
        tables[table] = tables.TryGetValue(table, out var known)
            ? TextRange.Between(Math.Min(known.start, place.start), Math.Max(known.End, place.End))
            : place;
    }

    /// <summary>The outermost table that goes on at a place; null where none does.</summary>
    public TextRange? FindAround(int place)
    {
        TextRange? found = null;
        foreach (var table in tables.Values)
            if (table.start < place && place < table.End && !(found?.length > table.length)) found = table;
        return found;
    }

    /// <summary>The cells in a part of the text. Of a table that goes on outside it, the rows that are there are a table of their own.</summary>
    public IEnumerable<(TextRange Place, AttributeParser.MarkupMatch Match, TableCellSpec Spec)> In(int start, int end)
    {
        var parts = new Dictionary<TableSpec, (TableSpec Table, List<int> Rows)>();
        foreach (var (table, place) in tables)
        {
            if (place.start >= start && place.End <= end || place.End < start || place.start > end) continue;
            var (whole, cut) = (new SortedSet<int>(), new HashSet<int>());
            foreach (var (cell, match) in cells)
                if (SpecOf(match) is { isCaption: false } spec && spec.table == table) _ = IsIn(cell) ? whole.Add(spec.row) : cut.Add(spec.row);
            whole.ExceptWith(cut);
            List<int> rows = [.. whole.Where(row => row < table.RowCount)];
            parts[table] = (table.Part(rows), rows);
        }
        foreach (var (place, match) in cells)
        {
            if (!IsIn(place)) continue;
            var spec = SpecOf(match);
            if (!parts.TryGetValue(spec.table!, out var part)) yield return (place, match, spec);
            else if (spec.isCaption || part.Rows.Contains(spec.row)) yield return (place, match, spec.In(part.Table, part.Rows.BinarySearch(spec.row)));
        }

        bool IsIn(TextRange place) => start <= place.start && place.End <= end;
    }

    static TableCellSpec SpecOf(in AttributeParser.MarkupMatch match) => (TableCellSpec)match.range.payload!;
}
