namespace Halvane;

/// <summary>
/// How wide the columns of a table are, how high its rows and where its lines go. First it measures, then it arranges the columns in the
/// width that there is, and when the cells' text is broken into lines, it places the rows.
/// </summary>
sealed partial class TableGeometry
{
    /// <summary>Between parallel lines, in em.</summary>
    const float DoubleRuleSep = 0.2f;

    /// <summary>How the extra height of stretched rows is shared out.</summary>
    const float StrutAbove = 0.7f;
    const float StrutBelow = 0.3f;

    /// <summary>The height of a table's centre above the baseline, in em.</summary>
    const float MathAxis = 0.25f;

    struct Column
    {
        public float min, max;
        public float width, left;
        public float padStart, padEnd;
    }

    readonly List<TableCellBox> cells = [];
    TableSpec spec = new();
    Column[] columns = [];

    /// <summary>The room for the vertical lines before each column and after the last.</summary>
    float[] gridWidth = [];
    float ruleWidth, cellPadding;

    /// <summary>False as long as nothing of the table is laid out: a text may show none of it.</summary>
    bool isPlaced;

    public Span<TableCellBox> Cells => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(cells);
    public float Width { get; private set; }

    /// <param name="table">The table.</param>
    /// <param name="ruleWidth">Of lines that set none of their own, in em.</param>
    /// <param name="cellPadding">The same for the space beside the text.</param>
    public void Begin(TableSpec table, float ruleWidth, float cellPadding)
    {
        (spec, this.ruleWidth, this.cellPadding, isPlaced) = (table, ruleWidth, cellPadding, false);
        cells.Clear();
        if (columns.Length < table.ColumnCount) (columns, gridWidth) = (new Column[table.ColumnCount], new float[table.ColumnCount + 1]);
    }

    public void AddCell(TableCellSpec cell) => cells.Add(new() { spec = cell });

    Span<Column> Columns => columns.AsSpan(0, spec.ColumnCount);
    float GridWidth => Sum(gridWidth.AsSpan(0, spec.ColumnCount + 1));

    static float Sum(ReadOnlySpan<float> values)
    {
        var sum = 0f;
        foreach (var value in values) sum += value;
        return sum;
    }

    float Padding(float own, float em) => (float.IsNaN(own) ? cellPadding : own) * em;

    /// <summary>What so many lines side by side take up.</summary>
    float StrokeSpan(int count, float em) => count == 0 ? 0 : (count * ruleWidth + (count - 1) * DoubleRuleSep) * em;

    TableColumnSpec ColumnOf(TableCellSpec cell) => cell.spanSpec ?? spec.columns[cell.column];
    int LastColumn(TableCellSpec cell) => Math.Min(spec.ColumnCount - 1, cell.column + Math.Max(1, cell.columnSpan) - 1);

    /// <summary>The alignment of the lines in a cell.</summary>
    public HorizontalAlignment AlignmentOf(TableCellSpec cell, HorizontalAlignment paragraphAlignment)
    {
        var column = ColumnOf(cell);
        return cell.align ?? (column.paragraphAlign ? paragraphAlignment : column.align);
    }

    /// <summary>Finds the least width and the one at which no text wraps.</summary>
    public void Measure(float em, out float minWidth, out float maxWidth)
    {
        for (var i = 0; i <= spec.ColumnCount; i++) gridWidth[i] = StrokeSpan(spec.verticalRules[i].count, em);
        for (var i = 0; i < spec.ColumnCount; i++)
        {
            // Where the column stands is left alone: layouts also ask for the widths of a table that is arranged, and its lines are drawn there.
            ref var column = ref columns[i];
            var own = spec.columns[i];
            (column.padStart, column.padEnd) = (Padding(own.padStart, em), Padding(own.padEnd, em));
            column.min = column.max = IsFixed(own) ? em * own.width.value + column.padStart + column.padEnd : 0;
        }

        // Narrow cells first: a wide one shares out only what its columns lack by then.
        var longestSpan = 1;
        foreach (var cell in cells) longestSpan = Math.Max(longestSpan, LastColumn(cell.spec) - cell.spec.column + 1);
        for (var span = 1; span <= longestSpan; span++)
            foreach (ref readonly var cell in Cells)
            {
                var (first, last) = (cell.spec.column, LastColumn(cell.spec));
                if (last - first + 1 != span || span == 1 && cell.spec.spanSpec is null && IsFixed(spec.columns[first])) continue;
                MeasureCell(cell, em, out var min, out var max);
                var inner = Sum(gridWidth.AsSpan(first + 1, last - first));
                GrowSpan(first, last, min - inner, growMin: true);
                GrowSpan(first, last, max - inner, growMin: false);
            }

        minWidth = maxWidth = GridWidth;
        foreach (ref var column in Columns)
        {
            column.max = Math.Max(column.max, column.min);
            minWidth += column.min;
            maxWidth += column.max;
        }
        if (spec.hasDeclaredWidth && !spec.declaredWidth.relative) maxWidth = Math.Max(minWidth, em * spec.declaredWidth.value);
    }

    static bool IsFixed(in TableColumnSpec column) => column.kind == TableColumnKind.Fixed && !column.width.relative;

    void MeasureCell(in TableCellBox cell, float em, out float min, out float max)
    {
        var (start, end) = PaddingOf(cell.spec, em);
        min = max = start + end;
        if (cell.spec.spanSpec is { } own && IsFixed(own)) min = max = min + own.width.value * em;
        else if (cell.hasContent) (min, max) = (min + cell.minContent, max + cell.maxContent);
    }

    (float Start, float End) PaddingOf(TableCellSpec cell, float em) => cell.spanSpec is { } own
        ? (Padding(own.padStart, em), Padding(own.padEnd, em))
        : (columns[cell.column].padStart, columns[LastColumn(cell)].padEnd);

    /// <summary>Gives what a span lacks to its columns, by their greatest widths.</summary>
    void GrowSpan(int first, int last, float required, bool growMin)
    {
        var span = columns.AsSpan(first, last - first + 1);
        var (current, weight) = (0f, 0f);
        foreach (ref readonly var column in span) (current, weight) = (current + (growMin ? column.min : column.max), weight + column.max);
        var missing = required - current;
        if (missing <= 0) return;
        if (weight <= 0)
        {
            if (growMin) span[^1].min += missing;
            else span[^1].max += missing;
            return;
        }
        foreach (ref var column in span)
            if (growMin) column.min += missing * column.max / weight;
            else column.max += missing * column.max / weight;
    }

    /// <summary>Shares out the width; an infinite one leaves it to the text. A table never gets wider than that.</summary>
    public void Arrange(float em, float available, bool isRtl)
    {
        var isBounded = float.IsFinite(available);
        for (var i = 0; i < spec.ColumnCount; i++)
            if (spec.columns[i] is { kind: TableColumnKind.Fixed, width.relative: true } relative && isBounded)
                columns[i].min = columns[i].max = relative.width.value * available + columns[i].padStart + columns[i].padEnd;

        var grid = GridWidth;
        var (minimum, natural) = (grid, grid);
        foreach (ref readonly var column in Columns) (minimum, natural) = (minimum + column.min, natural + column.max);
        var hasTarget = spec.hasDeclaredWidth && (isBounded || !spec.declaredWidth.relative);
        var target = Math.Max(minimum, hasTarget ? spec.declaredWidth.Resolve(em, available) : natural);
        if (isBounded) target = Math.Min(target, available);

        if (natural <= target) Expand(target - natural);
        else if (minimum <= target) Interpolate(target - grid, minimum - grid, natural - grid);
        else Shrink(target - grid);

        Width = 0;
        for (var i = 0; i < spec.ColumnCount; i++)
        {
            columns[i].left = Width += gridWidth[i];
            Width += columns[i].width;
        }
        Width += gridWidth[spec.ColumnCount];

        foreach (ref var cell in Cells)
        {
            var (start, end) = PaddingOf(cell.spec, em);
            ref readonly var last = ref columns[LastColumn(cell.spec)];
            cell.x = columns[cell.spec.column].left + start;
            cell.width = Math.Max(0, last.left + last.width - end - cell.x);
            if (isRtl) cell.x = Width - cell.x - cell.width;
        }
    }

    float FlexWeight(int column) => spec.columns[column].kind == TableColumnKind.Flex ? Math.Max(0, spec.columns[column].flexWeight) : 0;

    /// <summary>More room than the text needs goes to the flexible columns, else to those that follow their text, else to all.</summary>
    void Expand(float excess)
    {
        var (flex, auto) = (0f, 0f);
        for (var i = 0; i < spec.ColumnCount; i++)
        {
            flex += FlexWeight(i);
            if (spec.columns[i].kind == TableColumnKind.Auto) auto += columns[i].max;
        }
        for (var i = 0; i < spec.ColumnCount; i++)
        {
            var share = flex > 0 ? FlexWeight(i) / flex
                : auto > 0 ? spec.columns[i].kind == TableColumnKind.Auto ? columns[i].max / auto : 0
                : 1f / spec.ColumnCount;
            columns[i].width = columns[i].max + Math.Max(0, excess) * share;
        }
    }

    /// <summary>Between its least and its natural width, a table gives every column the same part of the way.</summary>
    void Interpolate(float target, float low, float high)
    {
        if (spec.hasDeclaredWidth && TryShareFlex(target)) return;
        var part = low < high ? (target - low) / (high - low) : 1;
        foreach (ref var column in Columns) column.width = column.min + part * (column.max - column.min);
    }

    /// <summary>The flexible columns share what the others leave, unless one of them would get less than it needs.</summary>
    bool TryShareFlex(float target)
    {
        var flex = 0f;
        for (var i = 0; i < spec.ColumnCount; i++)
        {
            flex += FlexWeight(i);
            if (spec.columns[i].kind != TableColumnKind.Flex) target -= columns[i].max;
        }
        if (flex <= 0) return false;
        for (var i = 0; i < spec.ColumnCount; i++)
            if (spec.columns[i].kind == TableColumnKind.Flex && target * FlexWeight(i) / flex < columns[i].min) return false;
        for (var i = 0; i < spec.ColumnCount; i++)
            columns[i].width = spec.columns[i].kind == TableColumnKind.Flex ? target * FlexWeight(i) / flex : columns[i].max;
        return true;
    }

    /// <summary>Too little room: the padding stays, the text gets narrower everywhere.</summary>
    void Shrink(float target)
    {
        var (content, padding) = (0f, 0f);
        foreach (ref readonly var column in Columns) (content, padding) = (content + ContentOf(column), padding + column.padStart + column.padEnd);
        var scale = content > 0 ? Math.Max(0, target - padding) / content : 0;
        foreach (ref var column in Columns) column.width = scale * ContentOf(column) + column.padStart + column.padEnd;

        static float ContentOf(in Column column) => Math.Max(0, column.min - column.padStart - column.padEnd);
    }
}
