/*
 * Checks how a table's cells get their columns, rows and ruled lines. Lay parses a source, gives
 * each cell made-up text sizes and drives the geometry through Begin, AddCell, Measure, Arrange
 * and Place, in that order. The tests then read positions from the cells, or lines from
 * CollectRules.
 */
namespace Halvane.Tests.Markup;

/// <summary>One em is 10; every character is 10 wide, and each cell is one line of 12 with its baseline at 9.</summary>
public sealed class TableGeometryTests
{
    const float Em = 10;

    readonly TableGeometry geometry = new();

    void Lay(string source, float available, bool isRtl = false, Func<string, float>? height = null, float padding = 0)
    {
        var parsed = new Parsed(source, new TabularParseRule());
        var cells = parsed.Found.Where(found => found.Range.payload is TableCellSpec).ToArray();
        geometry.Begin(((TableCellSpec)cells[0].Range.payload!).table!, ruleWidth: 0.1f, padding);
        foreach (var (_, range) in cells) geometry.AddCell((TableCellSpec)range.payload!);
        for (var i = 0; i < cells.Length; i++)
        {
            var text = parsed.Content(cells[i].Range);
            // Taken by ref so that the numbers land in the geometry's own cell. The least width is
            // the longest word: "aa aa" wants 50 but can shrink to 20.
            ref var cell = ref geometry.Cells[i];
            (cell.hasContent, cell.maxContent, cell.minContent) = (true, 10 * text.Length, 10 * text.Split(' ').Max(word => word.Length));
            (cell.contentHeight, cell.firstBaseline) = (height?.Invoke(text) ?? 12, 9);
        }
        geometry.Measure(Em, out _, out _);
        geometry.Arrange(Em, available, isRtl);
        geometry.Place(Em, lineHeight: 12);
    }

    string Columns => string.Join(" ", geometry.Cells.ToArray().Where(cell => cell.spec.row == 0).Select(cell => $"{cell.x:0.#}+{cell.width:0.#}"));

    /// <summary>
    /// At 40, "aa aa" wraps down to 30 and b keeps its 10; at 20 nothing can wrap, so 30 and 10 are
    /// halved. Without a finite \textwidth, columns fall back to their content. The spanning cell
    /// needs 60 where the columns have 30 + 10, and the missing 20 goes to the second.
    /// </summary>
    [Theory]
    [InlineData(@"\begin{tabular}{lr}aaa&bbbbb", 1000, "0+30 30+50")]
    [InlineData(@"\begin{tabular}{lr}aaa&bbbbb", float.PositiveInfinity, "0+30 30+50")]
    [InlineData(@"\begin{tabular}{l|r}aaa&bbbbb", 1000, "0+30 31+50")]
    [InlineData(@"\begin{tabular}{ll}aa aa&b", 40, "0+30 30+10")]
    [InlineData(@"\begin{tabular}{ll}aaa&b", 20, "0+15 15+5")]
    [InlineData(@"\begin{tabularx}{20em}{lX}aaa&bb", 1000, "0+30 30+170")]
    [InlineData(@"\begin{tabularx}{20em}{ll}aaa&b", 1000, "0+150 150+50")]
    [InlineData(@"\begin{tabularx}{\textwidth}{p{0.5\textwidth}X}a&b", 100, "0+50 50+50")]
    [InlineData(@"\begin{tabularx}{\textwidth}{p{0.5\textwidth}X}a&b", float.PositiveInfinity, "0+10 10+10")]
    [InlineData(@"\begin{tabular}{ll}a&b\\\multicolumn{2}{c}{cccccc}", 1000, "0+30 30+30")]
    public void Columns_share_the_width(string source, float available, string columns)
    {
        Lay(source, available);
        Assert.Equal(columns, Columns);
    }

    [Fact]
    public void Padding_stays_whole_and_right_to_left_tables_start_at_the_right()
    {
        // Padding is 6 on both sides of two columns, 24 in all, which leaves 16 of 40 to share 3:1
        // as 12 and 4. From the left: 6, b's 4, 6 + 6, a's 12, 6.
        Lay(@"\begin{tabular}{ll}aaa&b", available: 40, isRtl: true, padding: 0.6f);
        Assert.Equal((40, "22+12 6+4"), (geometry.Width, Columns));
    }

    [Fact]
    public void Rows_line_up_their_baselines_and_cells_of_several_rows_make_room()
    {
        // Rows 0 and 1 offer 12 + 10 + 12 = 34 to b, which needs 50; the missing 16 makes row 1 28
        // high, so row 2 starts at 50.
        Lay(@"\begin{tabular}[t]{ll}a&\multirow{2}{*}{b}\\[1em]c&\\d&", 1000, height: text => text == "b" ? 50 : 12);

        Assert.Equal([0, 0, 22, 22, 50, 50], geometry.Cells.ToArray().Select(cell => cell.boxY));
        Assert.Equal((50, 28), (geometry.Cells[1].boxHeight, geometry.Cells[2].boxHeight));
        Assert.Equal((62, 9), (geometry.Height, geometry.Baseline));
    }

    [Fact]
    public void A_cell_that_reaches_past_the_last_row_makes_that_row_as_high_as_it_is()
    {
        Lay(@"\begin{tabular}{ll}a&b\\c&\multirow{3}{*}{d}\end{tabular}", 1000, height: text => text == "d" ? 50 : 12);
        Assert.Equal(12 + 50, geometry.Height);
    }

    /// <summary>
    /// Beside \hline the vertical pieces overlap across the rule, 0..13 and 12..25, while \midrule
    /// leaves 12 to 17 open. \cline adds no height and starts at 14, where the second vertical rule
    /// ends.
    /// </summary>
    [Theory]
    [InlineData(@"\begin{tabular}{|l}a\\\hline b", "-0..11@12 |0..13@0.5 |12..25@0.5")]
    [InlineData(@"\begin{tabular}{|l}a\\\midrule b", "-0..11@13.7 |0..12@0.5 |17..29@0.5")]
    [InlineData(@"\begin{tabular}{l||l}a&b\\\cline{2-2}c", "-14..24@11 |0..24@10.5 |0..24@13.5")]
    public void Lines_meet_where_no_space_parts_them(string source, string expected)
    {
        Lay(source, 1000);
        // As a layout does that asks how wide the text would like to be.
        geometry.Measure(Em, out _, out _);
        var lines = new List<TableRuleLine>();
        geometry.CollectRules(Em, isRtl: false, lines);
        Assert.Equal(expected, string.Join(" ", lines.Select(line => $"{(line.IsVertical ? '|' : '-')}{line.Start:0.#}..{line.End:0.#}@{line.Across:0.#}")));
    }
}
