namespace Halvane;

partial class TabularParseRule
{
    /// <summary>What ends a section of a long table.</summary>
    internal enum LongtableSection : byte { None, FirstHead, Head, Foot, LastFoot }

    internal readonly record struct CellMark(int Start, int End, TableCellSpec Spec);
    internal readonly record struct CaptionMark(int Start, int End);

    /// <summary>Rows and rules of a foot that is shown below the body.</summary>
    readonly record struct KeptFoot(int RowStart, int RowEnd, int RuleStart, int RuleEnd);

    /// <summary>Collects one table while it is read. Indexes count in the text, rows and columns from 0.</summary>
    internal sealed class TableBuilder(int start, string environment)
    {
        public readonly int start = start;
        public readonly string environment = environment;

        /// <summary>Behind the markup that says which columns there are.</summary>
        public int contentStart;

        /// <summary>Braces that were open when the table began.</summary>
        public int closeBase;

        /// <summary>The number in its caption; 0 for none yet.</summary>
        public int number;

        public int rowStart, cellStart, column;

        /// <summary>Where the break before the row is written.</summary>
        public int rowBreak;

        /// <summary>The cells before the row that is being read.</summary>
        int finishedCells;

        // The cell that is being read.
        public int spanColumns = 1, spanRows = 1, rowOffset;
        public TableColumnSpec? spanSpec;
        public TableVerticalRule spanLeftRule, spanRightRule;
        public HorizontalAlignment? cellAlign;
        public TableCellVerticalAlign rowSpanAlign = TableCellVerticalAlign.Middle;

        public LatexLength declaredWidth;
        public bool hasDeclaredWidth;
        public HorizontalAlignment? placement;
        public TableCellVerticalAlign verticalPosition = TableCellVerticalAlign.Middle;
        public float stretch = 1;

        public readonly List<TableColumnSpec> columns = [];
        public readonly List<TableVerticalRule> verticalRules = [];
        public readonly List<TableHorizontalRule> rules = [];
        public readonly List<TableRowSpec> rows = [];
        public readonly List<CellMark> cells = [];
        public readonly List<CaptionMark> captions = [];
        public readonly List<string> warnings = [];
        readonly List<KeptFoot> feet = [];

        bool hasFirstHead, hasLastFoot;
        int sectionStart, sectionRowStart, sectionCellStart, sectionRuleStart, sectionCaptionStart;

        public void StartRow(int index)
        {
            rowStart = cellStart = index;
            finishedCells = cells.Count;
            column = 0;
            ResetPendingCell();
        }

        void ResetPendingCell()
        {
            (spanColumns, spanRows, rowOffset) = (1, 1, 0);
            (spanSpec, cellAlign, rowSpanAlign) = (null, null, TableCellVerticalAlign.Middle);
            spanLeftRule = spanRightRule = default;
        }

        public bool HasOpenRow(ReadOnlySpan<char> text, int index) =>
            column > 0 || spanSpec is not null || spanRows > 1 || cellStart < index && !text[cellStart..index].IsWhiteSpace();

        /// <summary>Ends the cell whose content reaches up to a separator.</summary>
        public void FinishCell(ReadOnlySpan<char> text, int separator)
        {
            var start = Math.Min(cellStart, separator);
            column = Math.Min(column, LatexSyntax.MaxColumns - 1);
            spanColumns = Math.Min(spanColumns, LatexSyntax.MaxColumns - column);
            while (columns.Count < column + spanColumns)
            {
                AddAutomaticColumn();
                LatexSyntax.Warn(warnings, "a row with more cells than columns");
            }

            var row = rows.Count + rowOffset;
            cells.Add(new(start, TrimEnd(text, start, separator), new()
            {
                row = Math.Max(row, 0),
                column = column,
                columnSpan = spanColumns,
                rowSpan = Math.Max(1, spanRows + Math.Min(row, 0)),
                spanSpec = spanSpec,
                spanLeftRule = spanLeftRule,
                spanRightRule = spanRightRule,
                align = cellAlign,
                rowSpanAlign = rowSpanAlign,
            }));
            column += spanColumns;
            ResetPendingCell();
        }

        void AddAutomaticColumn()
        {
            columns.Add(TableColumnSpec.Auto(HorizontalAlignment.Start));
            verticalRules.Add(default);
        }

        public void FinishRow(LatexLength extraBelow = default) => rows.Add(new() { extraBelow = extraBelow });

        /// <summary>Forgets the cells of the row that is being read.</summary>
        public void DiscardRow() => DropFrom(cells, finishedCells);

        public bool LastRuleAt(int row) => rules is [.., var last] && last.row == row;
        public bool LastRuleIsPartialAt(int row) => LastRuleAt(row) && rules[^1].lastColumn >= 0;

        /// <summary>Looks ahead for the markers of a first head and a last foot: with them, the others are for later pages.</summary>
        public void FindSections(ReadOnlySpan<char> text, int from)
        {
            text = text[from..];
            if (text.IndexOf(@"\end{longtable}") is >= 0 and var end) text = text[..end];
            hasFirstHead = text.Contains(@"\endfirsthead", StringComparison.Ordinal);
            hasLastFoot = text.Contains(@"\endlastfoot", StringComparison.Ordinal);
        }

        public void StartSection(int index) =>
            (sectionStart, sectionRowStart, sectionCellStart, sectionRuleStart, sectionCaptionStart) = (index, rows.Count, cells.Count, rules.Count, captions.Count);

        public void EndSection(LongtableSection section, int markerEnd, PooledList<ParsedRange> results)
        {
            switch (section)
            {
                case LongtableSection.Head when hasFirstHead:
                case LongtableSection.Foot when hasLastFoot:
                    results.Add(ParsedRange.SelfClosing(sectionStart, markerEnd, ""));
                    DropFrom(rows, sectionRowStart);
                    DropFrom(cells, sectionCellStart);
                    DropFrom(rules, sectionRuleStart);
                    DropFrom(captions, sectionCaptionStart);
                    break;
                case LongtableSection.FirstHead or LongtableSection.Head:
                    for (var i = sectionRowStart; i < rows.Count; i++) rows[i] = rows[i] with { header = true };
                    break;
                default:
                    feet.Add(new(sectionRowStart, rows.Count, sectionRuleStart, rules.Count));
                    break;
            }
            StartSection(markerEnd);
        }

        static void DropFrom<T>(List<T> list, int start) => list.RemoveRange(start, list.Count - start);

        public TableSpec Build()
        {
            if (columns.Count == 0) AddAutomaticColumn();

            // The feet move below the body.
            var places = new int[rows.Count + 1];
            var body = 0;
            for (var row = 0; row < rows.Count; row++)
                if (FootOf(row) < 0) places[row] = body++;
            places[rows.Count] = body;
            var next = body;
            foreach (var foot in feet)
                for (var row = foot.RowStart; row < foot.RowEnd; row++) places[row] = next++;

            var placedRows = new TableRowSpec[rows.Count];
            for (var row = 0; row < rows.Count; row++) placedRows[places[row]] = rows[row];
            foreach (var cell in cells) cell.Spec.row = rows.Count == 0 ? 0 : places[Math.Min(cell.Spec.row, rows.Count - 1)];

            return new()
            {
                columns = [.. columns],
                verticalRules = [.. verticalRules],
                horizontalRules = [.. rules.Select((rule, i) => rule with { row = PlaceOfRule(i, rule.row, places) }).OrderBy(rule => rule.row)],
                rows = placedRows,
                declaredWidth = declaredWidth,
                hasDeclaredWidth = hasDeclaredWidth,
                placement = placement,
                verticalPosition = verticalPosition,
                arrayStretch = stretch,
                warnings = warnings.Count > 0 ? [.. warnings] : null,
            };
        }

        int FootOf(int row) => feet.FindIndex(foot => row >= foot.RowStart && row < foot.RowEnd);

        /// <summary>A rule of a foot moves with it; any other stands above the next row of the body, or at its end.</summary>
        int PlaceOfRule(int index, int row, int[] places)
        {
            foreach (var foot in feet)
                if (index >= foot.RuleStart && index < foot.RuleEnd)
                    return places[^1] + feet.TakeWhile(other => other != foot).Sum(other => other.RowEnd - other.RowStart)
                        + Math.Max(0, Math.Min(row, foot.RowEnd) - foot.RowStart);
            while (row < rows.Count && FootOf(row) >= 0) row++;
            return places[Math.Min(row, rows.Count)];
        }
    }

    /// <summary>An open environment around tables.</summary>
    internal sealed class Scope(int start, string name, HorizontalAlignment? placement, float savedStretch)
    {
        public readonly int start = start;
        public readonly string name = name;
        public HorizontalAlignment? placement = placement;

        /// <summary>Holds again after the environment.</summary>
        public readonly float savedStretch = savedStretch;

        /// <summary>The number in a caption outside its table; 0 for none yet.</summary>
        public int number;
        public TableSpec? lastTable;

        /// <summary>Captions that wait for their table.</summary>
        public readonly List<CaptionMark> pendingCaptions = [];
    }
}
