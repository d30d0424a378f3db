using System.Text.RegularExpressions;

namespace Halvane;

/// <summary>What parts two cells of a table, or two of its rows: one character of the text.</summary>
sealed partial record TableBorder(int Start, string Markup)
{
    [GeneratedRegex(@"(\\(hline|hdashline|midrule)\s*)+")] private static partial Regex DrawnLine { get; }

    public int End => Start + 1;
    public bool EndsRow => !Markup.Contains('&');

    /// <summary>The line between two rows as it is written, or nothing.</summary>
    public string Line => DrawnLine.Match(Markup) is { Success: true, Value: var drawn } ? drawn.TrimEnd() + " " : "";
}

/// <summary>A table in a text; or a float around one; or a caption, a cell over several columns and whatever else has its words in braces.</summary>
sealed partial class TableScope(in SourceAnnotation opening, int index, bool isOutermost)
{
    [GeneratedRegex(@"\\multicolumn\s*\{\s*(\d+)")] private static partial Regex Span { get; }

    readonly string markup = opening.prefix!;
    readonly long firstOrder = opening.order;
    long lastOrder;

    /// <summary>How many columns the cells of each row take up; negative for a caption, which needs none beside it.</summary>
    readonly List<int> widths = [1];

    /// <summary>The column that each cell begins in.</summary>
    readonly List<int> firstColumns = [0];

    public ParseRule Rule { get; } = opening.sourceRule!;
    public int Start { get; } = opening.start;

    /// <summary>Without an end of its own, it goes on to that of the text.</summary>
    public int End { get; private set; } = int.MaxValue;

    /// <summary>The places of its markup among all annotations.</summary>
    public int First { get; } = index;
    public int Last { get; private set; } = -1;

    public bool IsTable { get; } = TabularParseRule.DepthChange(opening.prefix) > 0;
    public bool IsInBraces { get; } = !opening.prefix!.StartsWith(@"\begin{", StringComparison.Ordinal);
    public bool IsFloat => !IsTable && !IsInBraces;
    public bool IsOutermost => isOutermost;
    public bool IsCaption => markup.Contains(@"\caption");
    public bool HasLines => markup.Contains('|');

    public List<TableBorder> Borders { get; } = [];
    public List<TextSelection> Cells => Part(Borders);
    public List<TextSelection> Rows => Part(Borders.FindAll(static border => border.EndsRow));

    /// <summary>Those that it is written to have, or more if a row does.</summary>
    public int Columns => Math.Max(Math.Max(1, ReadColumns().Count), widths.Max());

    /// <summary>The cells of a row, each with its first column and the one behind its last.</summary>
    public IEnumerable<(TextSelection Place, int First, int End)> CellsOf(int row)
    {
        var (cells, place) = (Cells, Rows[row]);
        for (var i = 0; i < cells.Count; i++)
            if (place.Start <= cells[i].Start && cells[i].End <= place.End)
                yield return (cells[i], firstColumns[i], cells[i].End < place.End ? firstColumns[i + 1] : widths[row]);
    }

    /// <summary>Whether there is no word in the row at a place, nor in those below, for so many rows or until the table ends.</summary>
    public bool HasEmptyRows(int place, int count)
    {
        var rows = Rows;
        var first = rows.FindLastIndex(row => row.Start <= place);
        return rows.Skip(first).Take(count).All(row => Borders.Count(border => row.Start <= border.Start && border.End <= row.End) == Math.Min(row.End, End) - row.Start);
    }

    /// <summary>How many cells a row lacks in a table with so many columns.</summary>
    public int CountMissing(int row, int columns) => widths[row] < 0 ? 0 : Math.Max(0, columns - widths[row]);

    /// <summary>A letter for each column from the one on in which a part of the table begins: l, c or r. Further rows begin with the first.</summary>
    public string AlignmentFrom(int start, int end)
    {
        var row = Rows.FindIndex(row => row.Start <= start && end <= row.End);
        var skipped = row < 0 ? 0 : Borders.Count(border => Rows[row].Start <= border.Start && border.Start < start);
        return string.Concat(ReadColumns().Skip(skipped).Select(static column =>
            column.align switch { HorizontalAlignment.Center => 'c', HorizontalAlignment.End => 'r', _ => 'l' }));
    }

    List<TableColumnSpec> ReadColumns()
    {
        var (columns, next) = (new List<TableColumnSpec>(), markup.IndexOf('}') + 1);
        if (markup.AsSpan(0, next) is @"\begin{tabular*}" or @"\begin{tabularx}" or @"\begin{tabulary}") LatexSyntax.TryReadGroup(markup, next, out _, out _, out next);
        LatexSyntax.TryReadOptional(markup, next, out _, out _, out next);
        if (LatexSyntax.TryReadGroup(markup, next, out var first, out var last, out _)) LatexSyntax.ParseColumnSpec(markup.AsSpan(first..last), columns, [], warnings: null);
        return columns;
    }

    /// <summary>The line that is between all rows. A single one may be that below the names of the columns, unless there are others around the table.</summary>
    public string Line
    {
        get
        {
            var lines = Borders.FindAll(static border => border.EndsRow).ConvertAll(static border => border.Line);
            return !lines.Contains("") && (lines.Count > 1 || HasLines || markup.Contains(@"\hline")) ? lines.LastOrDefault(@"\hline ") : "";
        }
    }

    /// <summary>While the text is read, in its order.</summary>
    public void Add(TableBorder border)
    {
        Borders.Add(border);
        firstColumns.Add(border.EndsRow ? 0 : widths[^1]);
        if (border.EndsRow) widths.Add(1);
        else widths[^1]++;
    }

    /// <summary>The same for what begins in a cell.</summary>
    public void AddWithin(TableScope scope)
    {
        if (scope.IsCaption) widths[^1] = int.MinValue;
        else widths[^1] += CountColumns(scope.markup) - 1;
    }

    /// <summary>Over how many columns a cell goes that begins with some markup.</summary>
    public static int CountColumns(string markup) => Span.Match(markup) is { Success: true } span && int.TryParse(span.Groups[1].ValueSpan, out var columns)
        ? Math.Clamp(columns, 1, LatexSyntax.MaxColumns) : 1;

    public bool Contains(int place) => Start <= place && place <= End;

    /// <summary>At the places of a table may also stand the markup of one around it.</summary>
    public bool Has(in SourceAnnotation one) => Start <= one.start && one.end <= End
        && (isOutermost || (one.start > Start || one.order >= firstOrder) && (one.end < End || one.order <= lastOrder));

    public void Close(in SourceAnnotation closing, int index) => (End, lastOrder, Last) = (closing.start, closing.order, index);

    List<TextSelection> Part(List<TableBorder> borders)
    {
        var (starts, ends) = (borders.Select(static border => border.End).Prepend(Start), borders.Select(static border => border.Start).Append(End));
        return [.. starts.Zip(ends, static (start, end) => new TextSelection(start, end))];
    }
}
