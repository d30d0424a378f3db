/*
 * Checks LaTeX support at two levels: LatexSyntax is called directly for lengths and column
 * specifications, while commands, characters and tables go through Parsed, which runs the rules
 * over a source. Table tests read the TableCellSpec payloads of the found ranges, and Cells writes
 * them as short strings. These follow the order of the reports, so cells of a nested table come
 * before the cell that holds it, and captions come after the cells. Readable turns paragraph
 * breaks into ¶ for comparison.
 */
namespace Halvane.Tests.Markup;

public sealed class LatexTests
{
    /// <summary>
    /// Absolute lengths come out with 10pt as 1, so 12pt gives 1.2 and 2.5cm gives 2.5 / 2.54 *
    /// 72.27 / 10 = 7.1132. Lengths such as \textwidth are factors instead, marked as relative, and
    /// a missing number counts as 1.
    /// </summary>
    [Theory]
    [InlineData("2.5cm", 7.1132f, false)]
    [InlineData("1,5em", 1.5f, false)]
    [InlineData(@"+\textwidth", 1f, true)]
    [InlineData(@"-.5\linewidth", -0.5f, true)]
    [InlineData("12pt", 1.2f, false)]
    [InlineData("12", null, false)]
    [InlineData("3 PT", null, false)]
    [InlineData("1.2.3em", null, false)]
    [InlineData("", null, false)]
    public void Lengths_have_a_number_and_a_unit(string text, float? value, bool relative)
    {
        // A null value means the text must be refused, and the length must then be zero and not
        // relative.
        Assert.Equal(value is not null, LatexSyntax.TryParseLength(text, out var length));
        Assert.Equal(value ?? 0, length.value, 1e-3f);
        Assert.Equal(relative, length.relative);
    }

    /// <summary>
    /// A command needs its whole name and a closed group: \textbfx and an unclosed \textbf{y stay
    /// as text, and an escaped brace doesn't close the group. With a parameter, the first group is
    /// trimmed, an [HTML] colour gets a "#", and a missing second group leaves the command as text.
    /// </summary>
    [Theory]
    [InlineData(@"\textbf{a{b}c}", "a{b}c", "a{b}c")]
    [InlineData("\\textbf % note\n {y}", "y", "y")]
    [InlineData(@"\textbf{a\}b}", @"a\}b", @"a\}b")]
    [InlineData(@"\textbfx{y} \textbf{y", @"\textbfx{y} \textbf{y", "")]
    [InlineData(@"\textcolor{ red }{x}\textcolor[HTML]{FF0000}{y}", "xy", "x=red; y=#FF0000")]
    [InlineData(@"\textcolor{red}", @"\textcolor{red}", "")]
    public void Commands_mark_their_group(string source, string text, string ranges)
    {
        // The rule without a Command of its own handles \textbf here.
        var parsed = new Parsed(source, new LatexCommandRule(), new LatexCommandRule { Command = "textcolor", TakesParameter = true });
        Assert.Equal((text, ranges), (parsed.Text, parsed.Ranges));
    }

    /// <summary>
    /// Hyphens are taken three at a time first, so four give an em dash and a hyphen. \ldots
    /// swallows the spaces after it but not a line break, while \\ also takes its star, its [3pt]
    /// and the white space that follows. Commands not known to the rule, such as \! and \foo, stay
    /// as written.
    /// </summary>
    [Theory]
    [InlineData("a---b--c-d----e", "a—b–c-d—-e")]
    [InlineData("``a'' `b'", "“a” `b'")]
    [InlineData(@"a~b\,\%\_\/\!\", "a\u00A0b\u2009%_\\!\\")]
    [InlineData("\\ldots{}x \\ldots  x \\ldots\nx", "…x …x …\nx")]
    [InlineData("a\\\\*[3pt]\n  b\\newline c\\foo", "a/b/c\\foo")]
    public void Characters_are_written_as_in_LaTeX(string source, string text) =>
        Assert.Equal(text, Parsed.Readable(new Parsed(source, new LatexTextRule()).Text));

    /// <summary>Columns as letters with their lines; warnings after a dash.</summary>
    [Theory]
    [InlineData("|l|c|", "1 Start 1 Center 1")]
    [InlineData("||l:c", "2 Start 1 Center 0")]
    [InlineData("*{3}{c|}", "0 Center 1 Center 1 Center 1")]
    [InlineData("*{x}{c}l", "0 - a malformed *{n}{columns} repetition")]
    [InlineData("Q", "0 Start 0 - the column type 'Q'")]
    [InlineData("p{}", "0 Start 0 - a p column without a readable width")]
    [InlineData(@">{\centering\arraybackslash}p{1em}", "0 Center Fixed 1 0")]
    [InlineData("Xw{r}{2em}", "0 Start Flex 0 0 End Fixed 2 0")]
    public void Column_specifications_are_read_past_their_mistakes(string spec, string expected)
    {
        var (columns, rules, warnings) = (new List<TableColumnSpec>(), new List<TableVerticalRule>(), new List<string>());
        LatexSyntax.ParseColumnSpec(spec, columns, rules, warnings);
        // There is one more rule entry than columns: rules[0] lies before the first column and
        // rules[i + 1] after column i, so "|l|c|" reads "1 Start 1 Center 1". An unknown type
        // still makes a column, whereas a malformed repetition ends the reading, and the "l" after
        // it is not seen.
        var read = rules[0].count + string.Concat(columns.Select((column, i) =>
            $" {column.align}{(column.kind == TableColumnKind.Auto ? "" : $" {column.kind} {column.width.value}")} {rules[i + 1].count}"));
        Assert.Equal(expected, string.Join(" - ", warnings.Prepend(read)));
    }

    [Fact]
    public void Repetitions_of_repetitions_stay_small()
    {
        var spec = "c";
        // Eight nested repetitions of 64 would make 64^8 columns, so the limit of 256 has to act
        // during the expansion, and it must warn once rather than at each level.
        for (var i = 0; i < 8; i++) spec = $"*{{64}}{{{spec}}}";
        var (columns, rules, warnings) = (new List<TableColumnSpec>(), new List<TableVerticalRule>(), new List<string>());
        LatexSyntax.ParseColumnSpec(spec, columns, rules, warnings);
        Assert.Equal((256, 257, "a table with more than 256 columns"), (columns.Count, rules.Count, warnings.Single()));
    }

    /// <summary>Cells as row,column:text, with their spans where they have any; captions as !text.</summary>
    static string Cells(Parsed parsed) => string.Join(" ", parsed.Found.Where(found => found.Range.payload is TableCellSpec).Select(found =>
    {
        var cell = (TableCellSpec)found.Range.payload!;
        // Spans are written when above 1: "0,2+2:" is two columns wide, "1,0/2:" two rows high.
        var span = (cell.columnSpan > 1 ? $"+{cell.columnSpan}" : "") + (cell.rowSpan > 1 ? $"/{cell.rowSpan}" : "");
        return (cell.isCaption ? "!" : $"{cell.row},{cell.column}{span}:") + parsed.Content(found.Range);
    }));

    /// <summary>
    /// A killed row leaves no text, and the next row takes its number. \multirow{-2} written in row
    /// 2 reaches upwards, so its cell is told as starting in row 1. In a longtable the head for
    /// later pages is dropped, and the last foot stands before the body in the text but has the
    /// higher row number. A table without \end runs to the end of the text, while an \end without
    /// \begin stays as text.
    /// </summary>
    [Theory]
    [InlineData("\\begin{tabular}{ll}\na & b \\\\ c & d\\\\\n\\end{tabular}\nx", "a¶b¶c¶d¶x", "0,0:a 0,1:b 1,0:c 1,1:d")]
    [InlineData("\\begin{tabular}{ll}a b  &\t c \n & \\multicolumn{2}{c}{d } & e \\tabularnewline f {} & g \\end{tabular}",
        "a b¶c¶d¶e¶f ¶g", "0,0:a b 0,1:c 0,2+2:d 0,4:e 1,0:f  1,1:g")]
    [InlineData(@"x \begin{tabular}{l}{a & b}\end{tabular}", "x ¶a & b", "0,0:a & b")]
    [InlineData("\\begin{tabular}{l}a\nb\n\nc % d\n  e\\end{tabular}", "a b¶c e", "0,0:a b¶c e")]
    [InlineData(@"\begin{tabular}{lll}\multicolumn{2}{c}{x}&y\\\multicolumn{two}{c}{z}\end{tabular}", @"x¶y¶\multicolumntwocz", @"0,0+2:x 0,2:y 1,0:\multicolumntwocz")]
    [InlineData(@"\begin{tabular}{ll}a&b\\x\kill c\\\multirow{-2}{*}{d}\end{tabular}", "a¶b¶c¶d", "0,0:a 0,1:b 1,0:c 1,0/2:d")]
    [InlineData(@"\begin{tabular}{ll}a&c\\&x\kill b&d\end{tabular}", "a¶c¶b¶d", "0,0:a 0,1:c 1,0:b 1,1:d")]
    [InlineData(@"\begin{tabular}{l}a\\b\kill c\kill \end{tabular}x", "a¶x", "0,0:a")]
    [InlineData(@"\begin{tabular}{l}a\\\% x\kill b\end{tabular}", "a¶b", "0,0:a 1,0:b")]
    [InlineData(@"\begin{tabular}{lll}a&b&c\\x&\multirow{-2}{*}{z}&y\kill d\end{tabular}", "a¶b¶c¶d", "0,0:a 0,1:b 0,2:c 1,0:d")]
    [InlineData(@"\begin{tabular}{ll}\begin{tabular}{l}i\\j\end{tabular}\label{l}{}&b\end{tabular}", "i¶j¶b", "0,0:i 1,0:j 0,0:i¶j 0,1:b")]
    [InlineData("\\begin{tabular}{l}b c%x\n% y\n  \\begin{tabular}{l}i\\end{tabular}\\end{tabular}", "b c¶i", "0,0:i 0,0:b c¶i")]
    [InlineData(@"\begin{longtable}{ll}H&1\endfirsthead R&1\endhead a&1\\b&1\end{longtable}", "H¶1¶a¶1¶b¶1", "0,0:H 0,1:1 1,0:a 1,1:1 2,0:b 2,1:1")]
    [InlineData(@"\begin{tabular}{l}a\begin{tabular}{l}b\end{tabular}&c\end{tabular}", "a¶b¶c", "0,0:b 0,0:a¶b 0,1:c")]
    [InlineData(@"\begin{tabular}{l}x", "x", "0,0:x")]
    [InlineData(@"\begin{table}\caption{c}\begin{tabular}{l}\begin{tabular}{l}i\end{tabular}\end{tabular}\end{table}", "c¶i", "0,0:i 0,0:i !c")]
    [InlineData(@"\begin{table}x\caption{c}\begin{tabular}{l}a\end{tabular}\end{table}", "x¶c¶a", "0,0:a !c")]
    [InlineData(@"\begin{table}\centering\begin{tabular}{l}a\end{tabular}\end{table}", "a", "0,0:a")]
    [InlineData("\\begin{table}\n\\resizebox{1em}{!}{\\begin{tabular}{l}a\\end{tabular}\n}\n\\end{table}\nx", "a¶x", "0,0:a")]
    [InlineData("\\begin{table}\n\\begin{tabular}{l}a\\end{tabular}\nnote\n\\end{table}\nx", "a¶note\nx", "0,0:a")]
    [InlineData(@"\begin{longtable}{l}h\\\endfirsthead g\\\endhead f\\\endlastfoot b\end{longtable}", "h¶f¶b", "0,0:h 2,0:f 1,0:b")]
    [InlineData(@"a & b \\ \end{tabular}", @"a & b \\ \end{tabular}", "")]
    public void Tables_become_paragraphs(string source, string text, string cells)
    {
        // An empty CaptionFormat leaves the captions without the "Table 1: " in front.
        var parsed = new Parsed(source, new TabularParseRule { CaptionFormat = "" });
        Assert.Equal((text, cells), (Parsed.Readable(parsed.Text), Cells(parsed)));
    }

    /// <summary>Only cells that are paragraphs one after the other are laid out as a table.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void Whatever_stands_in_a_table_each_cell_is_followed_by_the_next(int seed)
    {
        // The pieces mix text with things that show nothing, such as labels, empty groups and
        // comments that swallow their line end, because a cell without text must still keep its
        // separator.
        string[] pieces = ["a", "b c", @"\% x", "{}", "{d}", @"\label{l}", "<b>e</b>", "<b></b>", @"\centering ", "%f\n", "\n", "  ", @"\multirow{-2}{*}{g}",
            @"\multicolumn{2}{c}{h}"];
        // The first four entries must not kill their row, since Table draws from indexes 0 to 3
        // for a row that holds a nested table.
        string[] rowEnds = [@"\\", @"\\ ", "\\\\\n", @"\\[2pt]\hline ", @"\kill", @"\tabularnewline{}", "\\\\%i\n"];
        // The fixed seed lets a failing source be produced again.
        var random = new Random(seed);
        for (var round = 0; round < 500; round++)
        {
            var source = (random.Next(2) == 0 ? "x" : "") + Table(depth: 0) + (random.Next(2) == 0 ? "y" : "");
            var parsed = new Parsed(source, new TabularParseRule(), new TagRule("b"));
            // Grouping by table object keeps nested tables apart, and GroupBy preserves the order
            // of the reports, which the comparison with the previous cell relies on.
            foreach (var table in parsed.Found.Where(found => found.Range.payload is TableCellSpec).GroupBy(found => ((TableCellSpec)found.Range.payload!).table))
            {
                var places = table.Select(cell => (Start: parsed.Clean.SourceCharToCleanChar(cell.Range.start), End: parsed.Clean.SourceCharToCleanChar(cell.Range.end))).ToArray();
                for (var i = 0; i < places.Length; i++)
                {
                    // For the first cell this is all the text before it, which must be empty or
                    // end with a paragraph break. Between two cells just one break may stand, with
                    // spaces around it.
                    var before = parsed.Text[(i == 0 ? 0 : places[i - 1].End)..places[i].Start];
                    var isNext = i == 0 ? before is "" or [.., '\u2029'] : before.Trim(' ') == "\u2029";
                    Assert.True(isNext, $"Cell {i} ({parsed.Content(table.ElementAt(i).Range)}) of {source}\nin {Parsed.Readable(parsed.Text)}, after '{Parsed.Readable(before)}'");
                }
            }
        }

        string Table(int depth)
        {
            // The upper bound of Next is exclusive, so there are one to three rows with one to
            // three cells each.
            var rows = Enumerable.Range(0, random.Next(1, 4)).Select(_ => string.Join('&', Enumerable.Range(0, random.Next(1, 4)).Select(_ => Cell(depth))))
                // A table in a row that is killed is gone as a whole.
                .Select(row => row + (row.Contains(@"\begin") ? rowEnds[random.Next(4)] : Any(rowEnds))).ToArray();
            return @"\begin{tabular}{lll}" + string.Concat(rows) + @"\end{tabular}";
        }

        // A table nests with a chance of one in six while depth is below 2, so there are at most
        // three levels and the recursion ends.
        string Cell(int depth) => string.Concat(Enumerable.Range(0, random.Next(4)).Select(_ => depth < 2 && random.Next(6) == 0 ? Table(depth + 1) : Any(pieces)));
        string Any(string[] from) => from[random.Next(from.Length)];
    }

    [Fact]
    public void Rows_end_at_what_would_be_an_escaped_backslash_and_may_begin_with_a_link()
    {
        // After \\ a bracket is row spacing if it holds a length: [2pt] is swallowed, but [net]
        // starts a link. Behind the table, \\ is an escaped backslash again.
        var parsed = new Parsed(@"\begin{tabular}{l}a\*\\[net](sea)\\[2pt](b)\end{tabular}\\", new TabularParseRule(), new BackslashEscapeRule(), new MarkdownLinkParseRule());
        Assert.Equal(@"a*¶net¶(b)¶\", Parsed.Readable(parsed.Text));
    }

    [Fact]
    public void Rows_may_begin_with_what_would_begin_the_items_of_a_list()
    {
        var parsed = new Parsed("- x\n\\begin{tabular}{ll}\n1.& a\\\\\n- &b\\\\\n\\end{tabular}\n- y", new MarkdownListParseRule(), new TabularParseRule());
        // "1." and "-" at a line start inside the table are cell text, and the list around it
        // still finds its two items.
        Assert.Equal("0,0:1. 0,1:a 1,0:- 1,1:b", Cells(parsed));
        Assert.Equal(["x\n", "y"], parsed.Found.Where(found => found.Rule is MarkdownListParseRule).Select(found => parsed.Content(found.Range)));
    }

    /// <summary>Tags around a table aren't text beside it.</summary>
    [Theory]
    [InlineData("<b>#</b>", "a¶c")]
    [InlineData("<b>#</b>\n", "a¶c")]
    [InlineData("x\n<b><i>#</i></b>\ny", "x\na¶c¶y")]
    [InlineData("x <b># y</b>", "x ¶a¶c¶y")]
    [InlineData("x\n  <b>#</b> y", "x\na¶c¶y")]
    [InlineData("<b>#</b>\n\ny", "a¶c¶\ny")]
    [InlineData("<b>#</b><i>#</i>", "a¶c¶a¶c")]
    public void A_table_within_tags_has_no_empty_lines_around_it(string source, string text)
    {
        // Tags between a line break and the table don't count as text, so no second break is added
        // there, whereas "x " before the tag needs one. After the table one line break is taken
        // up, so of two the second remains.
        source = source.Replace("#", @"\begin{tabular}{l}a\\c\end{tabular}");
        var parsed = new Parsed(source, new TabularParseRule(), new TagRule("b"), new TagRule("i"));
        Assert.Equal(text, Parsed.Readable(parsed.Text));
        // Each place of the shown text leads back to itself.
        for (var i = 0; i < parsed.Text.Length; i++) Assert.Equal(i, parsed.Clean.SourceCharToCleanChar(parsed.Clean.CleanCharToSourceChar(i)));
    }

    [Fact]
    public void Floats_number_their_captions_and_place_their_tables()
    {
        const string source = """
            \begin{table}[htbp]
              \centering
              \renewcommand{\arraystretch}{1.5}
              \begin{tabular}{l}a\end{tabular}
              \caption{Results}
            \end{table}
            \begin{table}\caption{More}\begin{tabular}{l}b\end{tabular}\caption*{x}\end{table}
            end
            """;
        var parsed = new Parsed(source, new TabularParseRule());

        // Numbered captions count up across floats; the starred one keeps its text without a
        // number.
        Assert.Equal("a¶Table 1: Results¶Table 2: More¶b¶x¶end", Parsed.Readable(parsed.Text));
        Assert.Equal("0,0:a !Table 1: Results 0,0:b !Table 2: More !x", Cells(parsed));
        // Cells share the TableSpec of their table, so Distinct leaves one entry per table.
        var tables = parsed.Found.Select(found => (found.Range.payload as TableCellSpec)?.table).OfType<TableSpec>().Distinct().ToArray();
        // \centering and \arraystretch hold within their own float: the second table has no
        // placement and a stretch of 1.
        Assert.Equal([(HorizontalAlignment.Center, 1.5f), (null, 1f)], tables.Select(table => (table.placement, table.arrayStretch)));
    }

    /// <summary>
    /// Labels, comments and the size arguments of boxes leave no text, and the box doesn't hide the
    /// table from its float. A caption line at the top of a longtable is not counted as a row, so
    /// "a" is still 0,0.
    /// </summary>
    [Theory]
    [InlineData("\\begin{longtable}{l}\n\\caption{T} \\label{x}\\\\\na\\\\\n\\end{longtable}\nx", "Table 1: T¶a¶x", "0,0:a !Table 1: T")]
    [InlineData("\\begin{table}\\centering % note\n\\resizebox{9em}{!}{%\n#%\n}\n\\caption{T}\\label{x}% note\n\\end{table}\nx", "a¶Table 1: T\nx", "0,0:a !Table 1: T")]
    [InlineData("\\begin{table}\\caption{T}\\begin{adjustbox}{9em}#\\end{adjustbox}\\caption*{U}\\end{table}", "Table 1: T¶a¶U", "0,0:a !Table 1: T !U")]
    public void Labels_comments_and_boxes_stand_where_they_usually_do(string source, string text, string cells)
    {
        var parsed = new Parsed(source.Replace("#", @"\begin{tabular}{l}a\end{tabular}"), new TabularParseRule());
        Assert.Equal((text, cells), (Parsed.Readable(parsed.Text), Cells(parsed)));
    }

    [Fact]
    public void Rules_stand_between_their_rows()
    {
        const string source = """
            \begin{tabular}{llll}\toprule[2pt] a\\[2pt]\cmidrule(lr){2-3}\cmidrule{4-4}b\\\hline\hline c\\\cline{3-2}\end{tabular}
            """;
        var parsed = new Parsed(source, new TabularParseRule());
        var table = ((TableCellSpec)parsed.Found.First(found => found.Range.payload is not null).Range.payload!).table!;

        // Each entry reads row:first..last thickness takesSpace. The row is the one below the
        // rule, so 3 lies under the last of three rows, and 0..-1 means the full width. Columns
        // count from zero, so {2-3} gives 1..2, as does the reversed {3-2}. \hline and \cline have
        // no thickness of their own and give NaN, and of two \cmidrule at one place the first
        // takes space.
        Assert.Equal("0:0..-1 0.2 True, 1:1..2 0.03 True, 1:3..3 0.03 False, 2:0..-1 NaN True, 2:0..-1 NaN True, 3:1..2 NaN False",
            string.Join(", ", table.horizontalRules.Select(rule => $"{rule.row}:{rule.firstColumn}..{rule.lastColumn} {rule.thickness} {rule.takesSpace}")));
        // The [2pt] after the first row becomes its extra space, 0.2; without warnings the list is
        // null rather than empty.
        Assert.Equal((0.2f, 3), (table.rows[0].extraBelow.value, table.RowCount));
        Assert.Null(table.warnings);
    }
}
