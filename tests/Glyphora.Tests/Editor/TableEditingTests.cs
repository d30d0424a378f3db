/*
 * Drives an editor that shows LaTeX tables and checks the markup it writes after keys, typed text,
 * inserted markup, pastes and deletions. OpenTable hands over an editor with the table and list
 * styles in place; a test then sets a caret or selection, acts, and compares editor.Text with the
 * expected source. Caret numbers count what is seen, not the source: in a&b\\c&d the letters stand
 * at 0, 2, 4 and 6, since the end of a cell or row takes one position. Tab keys and clicks go
 * through the fixture's host, while other edits call the editor directly.
 */
using System.Text.RegularExpressions;
using Halvane.Tests.Selection;
using Zarnock.Engine.Input;

namespace Halvane.Tests.Editor;

public sealed class TableEditingTests : EditorFixture
{
    /// <summary>
    /// Opens the editor empty and gives it the text last, so that the markup is read with the table
    /// and list rules already there. Behaviors such as the one for the Tab key are handed in by the
    /// tests that need them; without one, the editor has just the two styles.
    /// </summary>
    GlyphoraEditable OpenTable(string markup, params InputBehavior[] behaviors)
    {
        var editor = Open("", behaviors);
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.TextComponent.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        Step();
        return editor;
    }

    /// <summary>With Tab for each &gt;, and Shift+Tab for each &lt;.</summary>
    void TypeInCells(GlyphoraEditable editor, string keys)
    {
        // Characters other than the two brackets are inserted by a call of their own, so the first
        // one after a Tab replaces the cell that Tab selected and the next one stands behind it.
        // In ">12" the 1 takes the place of the cell's words and the 2 follows it.
        foreach (var key in keys)
            if (key is '<' or '>') host.Press(Key.Tab, key == '<' ? KeyModifiers.Shift : KeyModifiers.None);
            else editor.InsertText(key.ToString());
    }

    /// <summary>Types a letter in place of the selection at each stop.</summary>
    [Theory]
    [InlineData(@"\begin{tabular}{ll}a&\\c&dd\end{tabular}", 0, ">1>2>3", @"\begin{tabular}{ll}a&1\\2&3\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}a&\\c&dd\end{tabular}", 5, "<1<2<3<4", @"\begin{tabular}{ll}34&2\\1&dd\end{tabular}")]
    [InlineData("x\n\\begin{tabular}{ll}a&b\\\\c&d\\end{tabular}\ny", 9, ">1>2>3", "x\n\\begin{tabular}{ll}a&b\\\\c&d\\\\1&2\\\\3&\\end{tabular}\ny")]
    [InlineData(@"\begin{tabular}{|l|l|}\hline a&b\\\hline c&d\\\hline\end{tabular}", 7, ">1>2", @"\begin{tabular}{|l|l|}\hline a&b\\\hline c&d\\\hline 1&2\\\hline\end{tabular}")]
    [InlineData("\\begin{tabular}{l}\\end{tabular}\ny", 0, "1>2", "\\begin{tabular}{l}12\\end{tabular}\ny")]
    [InlineData(@"\begin{tabular}{|l|}\hline a\\\hline\end{tabular}", 0, ">>>1", @"\begin{tabular}{|l|}\hline a\\\hline \\\hline \\\hline 1\\\hline\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}\begin{tabular}{l}a\end{tabular}&b\end{tabular}", 2, "<1", @"\begin{tabular}{ll}\begin{tabular}{l}1\end{tabular}&b\end{tabular}")]
    [InlineData(
        @"\begin{table}\caption{T}\begin{tabular}{ll}a&\multicolumn{1}{c}{b}\end{tabular}\end{table}", 11, ">1>2",
        @"\begin{table}\caption{T}\begin{tabular}{ll}a&\multicolumn{1}{c}{1}\\2&\end{tabular}\end{table}")]
    [InlineData("x\n\\begin{tabular}{l}a\\end{tabular}\ny", 4, ">1", "x\n\\begin{tabular}{l}a\\end{tabular}\n\t1y")]
    [InlineData(@"\begin{center}\begin{tabular}{ll}a&b\end{tabular}\end{center}", 0, ">1>2", @"\begin{center}\begin{tabular}{ll}a&1\\2&\end{tabular}\end{center}")]
    public void TabLeadsThroughTheCellsOfATable(string markup, int caret, string keys, string expected)
    {
        // A Tab in the last cell adds a row: with the caret behind d in a&b\\c&d, ">1>2>3" fills a
        // third row with 1 and 2 and begins a fourth, 3&. Shift+Tab in the first cell goes nowhere
        // and drops the selection's role, so "<3<4" ends as 34 there. Outside a table, Tab writes
        // a tab character, as the row with the caret before y shows.
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange])
        {
            // Where its markup is shown, a table without a letter begins in front of that.
            if (visibility is not MarkupVisibility.Hidden && markup.Contains(@"{l}\end")) continue;
            var editor = OpenTable(markup, new TabKeyBehavior());
            // The caret is set before the visibility changes, so the number in the row is counted
            // in the same state of the editor in both passes.
            editor.MoveCaretTo(caret);
            editor.MarkupVisibility = visibility;
            TypeInCells(editor, keys);
            // The visibility is compared along with the text although it is equal on both sides:
            // it makes a failure tell which of the two passes it came from.
            Assert.Equal((visibility, expected), (visibility, editor.Text));
            while (editor.CanUndo) editor.Undo();
            // All steps are taken back, those for rows that Tab added included, so no separator or
            // \hline that came with a new row may be left.
            Assert.Equal(markup, editor.Text);
        }
    }

    /// <summary>Markup is added by a button, with a cell selected as Tab leaves it, and text with tabs comes from a spreadsheet. Then somebody goes on typing.</summary>
    [Theory]
    [InlineData(@"a&b&c\\d&e&f", 2, @"\\ ", "1>2>3>4", @"a&b&c\\ 1&2&3\\4&e&f")]
    [InlineData(@"a&b&c\\\hline d&e&f", 0, @"\\ ", "1>2>3>4", @"a&b&c\\\hline 1&2&3\\4&e&f")]
    [InlineData(@"a&b&c\\\hline d&e&f\\\hline", 10, @"\\ ", "1>2>3", @"a&b&c\\\hline d&e&f\\ 1&2&3\\\hline")]
    [InlineData(@"a&b&c", 0, @"\\ 1\\ 2", "3>4>5", @"a&b&c\\ 1&&\\ 23&4&5")]
    [InlineData(@"a&b&c", 2, @"1\\", "", @"1&&\\a&b&c")]
    [InlineData(@"a&b&c", 4, @"\\ \multicolumn{2}{c}{1}", ">2", @"a&b&c\\ \multicolumn{2}{c}{1}&2")]
    [InlineData(@"a&b&c", 5, "1\t2\n3\t4", "5>6", @"a&b&c\\1&2&\\3&45&6")]
    [InlineData(@"a&b&c", 0, "1\t2", "", @"1&2&\\a&b&c")]
    [InlineData(@"a&b&c", 5, "1\t2\t3\t4", "<<<<5>6", @"a&b&5&6\\1&2&3&4")]
    [InlineData(@"a\\b&c&d", 0, "", ">1>2>3", @"a&1&2\\3&c&d")]
    [InlineData(@"\multicolumn{3}{c}{a}\\\multicolumn{2}{c}{b}\\c", 0, "", ">1>2>3>4>5>6", @"\multicolumn{3}{c}{a}\\\multicolumn{2}{c}{1}&2\\3&4&5\\6&&")]
    [InlineData(@"\caption{a}\\b", 0, "", ">1>2", @"\caption{a}\\1&2")]
    public void EachRowHasACellForEachColumn(string rows, int caret, string added, string keys, string expected)
    {
        // The column declaration has three letters, while some rows bring fewer cells. Those that
        // are missing are still stops for Tab and are written once they are needed: a\\b&c&d with
        // ">1>2>3" gives a&1&2\\3&c&d. A cell over two columns counts as two, so one more stop
        // follows it. A caption is no row with three cells, and Tab passes from it to the row
        // below.
        var markup = $"\\begin{{longtable}}{{lll}}{rows}\\end{{longtable}}\nBelow";
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange])
        {
            var editor = OpenTable(markup, new TabKeyBehavior());
            // Markup with a backslash is inserted while one letter is selected, as after a Tab.
            // That letter must survive, because whole rows go beside the row and not over the
            // selection: with b selected in a&b&c, the new row follows c and b stays. Text with
            // tabs is pasted at a bare caret instead.
            editor.Select(caret, added.Contains('\\') ? caret + 1 : caret);
            editor.MarkupVisibility = visibility;
            if (added.Contains('\t')) Paste(editor, added);
            else if (added != "") editor.InsertMarkupText(added);
            if (added != "")
            {
                // One undo has to take back the whole insertion, with the empty cells that were
                // filled in around it. The typing below then starts from what Redo restores, so
                // the caret that Redo sets is tested too: the first key must land in the new row.
                editor.Undo();
                Assert.Equal(markup, editor.Text);
                editor.Redo();
            }
            TypeInCells(editor, keys);
            // Three tabs make four cells, one more than the declaration has columns, and this must
            // be logged. The other pasted texts have one or two tabs, two of them in "1\t2\n3\t4",
            // and stay below the limit. The extra cell is kept, and the row above can take a
            // fourth one as well: a&b&5&6.
            if (added.Count(static c => c == '\t') > 2) AssertLogged("more cells than columns");
            Assert.Equal((visibility, $"\\begin{{longtable}}{{lll}}{expected}\\end{{longtable}}\nBelow"), (visibility, editor.Text));
        }
    }

    [Fact]
    public void ATableThatIsInsertedBehindAHeadingIsNoPartOfIt()
    {
        // Two editors are compared: one gets the table by an edit, the other reads the finished
        // source from the start. The heading must end at the same place in both, so an edit leaves
        // the same styles as a fresh reading.
        var (editor, reader) = (AddAll(), AddAll());
        foreach (var one in (GlyphoraEditable[])[editor, reader]) one.TextComponent!.Styles.Add(Style.FromSource(new HeadingRule("# "), new SizeModifier()));
        editor.Text = "# Money\nThat is all.";
        editor.MoveCaretTo(5);
        // The caret stands behind the last letter of the heading, where typed text would continue
        // it. The table is written on a line of its own instead, with a line break before it that
        // the single Undo below removes again.
        editor.InsertMarkupText(@"\begin{tabular}{l}a\end{tabular}");
        reader.Text = editor.Text;
        Assert.Equal("# Money\n\\begin{tabular}{l}a\\end{tabular}\nThat is all.", editor.Text);
        foreach (var one in (GlyphoraEditable[])[editor, reader])
        {
            var heading = one.TextComponent!.GetModifier<SizeModifier>();
            // Money takes the positions 0 to 5 and its line end the next one, so the a of the
            // table is the range from 6 to 7. The first must be styled as heading in full, the
            // second must not.
            Assert.Equal((true, false), (one.IsRangeFullyStyled(heading, 0, 5), one.IsRangeFullyStyled(heading, 6, 7)));
        }
        editor.Undo();
        Assert.Equal("# Money\nThat is all.", editor.Text);
    }

    /// <summary>
    /// The middle row has just one cell, so nothing of it stands in the third column. A click
    /// there, at the height of x, must still put the caret behind x and not into 12 above or 3
    /// below.
    /// </summary>
    [Fact]
    public void AClickBesideTheCellsOfARowIsForThatRow()
    {
        var editor = OpenTable(@"\begin{tabular}{lll}Bread&Butter&12\\x\\y&z&3\end{tabular}");
        // The positions count one for each cell or row end: 13 is before 12 in the third column,
        // 16 before x, and 18 before y in the row below.
        var (price, x, y) = (SelectionHost.Before(editor.Selectable, 13), SelectionHost.Before(editor.Selectable, 16), SelectionHost.Before(editor.Selectable, 18));
        // The clicks go up to 0.4 of the distance between two rows above and below the middle one.
        // That is less than half, so the point stays nearer to x than to its neighbours.
        foreach (var part in (float[])[-0.4f, 0, 0.4f])
        {
            host.Click(new(price.X, x.Y + part * (y.Y - x.Y)));
            Assert.Equal("Bread\u2029Butter\u202912\u2029x|\u2029y\u2029z\u20293", Marked(editor));
        }
    }

    /// <summary>Also where a cell over several columns begins or ends the table, or a table fills a cell.</summary>
    [Theory]
    [InlineData(@"\multicolumn{2}{c}{Head}\\b&c", 4, @"\\x&y", @"\multicolumn{2}{c}{Head}\\x&y\\b&c")]
    [InlineData(@"\multicolumn{2}{c}{Head}\\b&c", 0, @"x&y\\", @"x&y\\\multicolumn{2}{c}{Head}\\b&c")]
    [InlineData(@"b&c\\\multicolumn{2}{c}{Foot}\\\hline", 8, @"\\x&y", @"b&c\\\multicolumn{2}{c}{Foot}\\x&y\\\hline")]
    [InlineData(@"b&c\\\multicolumn{2}{c}{Foot}", 4, @"x&y\\", @"b&c\\x&y\\\multicolumn{2}{c}{Foot}")]
    [InlineData(@"b&c\\\hline", 3, @"\begin{tabular}{l}x\end{tabular}", @"b&c\begin{tabular}{l}x\end{tabular}\\\hline")]
    [InlineData(@"ab&c\\d&e", 1, @"\\ x & y", @"ab&c\\ x & y\\d&e")]
    [InlineData(@"ab&c\\d&e", 5, @"\\x&y", @"ab&c\\d&e\\x&y")]
    [InlineData(@"ab&c\\d&ef", 8, @"x&y \\", @"ab&c\\x&y \\d&ef")]
    [InlineData(@"Day&Price\\\hline d&e", 1, @"\\ x & y", @"Day&Price\\\hline x & y\\d&e")]
    [InlineData(@"a&b\\\hline c&d\\\hline e&f", 1, @"\\ x&y", @"a&b\\\hline x&y\\\hline c&d\\\hline e&f")]
    [InlineData(@"a&b\\\hline c&d\\\hline e&f", 5, @"\\ x&y", @"a&b\\\hline c&d\\\hline x&y\\\hline e&f")]
    [InlineData(@"a&b\\\hline c&d\\\hline e&f\\\hline", 9, @"\\ x&y", @"a&b\\\hline c&d\\\hline e&f\\\hline x&y\\\hline")]
    [InlineData(@"a&b\\\hline c&d\\\hline e&f", 5, @"\\\hline x&y", @"a&b\\\hline c&d\\\hline x&y\\\hline e&f")]
    [InlineData(@"a&b\\\hline c&d\\\hline e&f", 5, @"x&y\\", @"a&b\\\hline x&y\\\hline c&d\\\hline e&f")]
    [InlineData(@"a&b\\\hline c&d\\\hline e&f", 5, @"x&y\\\hline", @"a&b\\\hline x&y\\\hline c&d\\\hline e&f")]
    [InlineData(@"a&b\\\hline c&d\\\hline e&f", 5, @"\\ 1&2\\x&y", @"a&b\\\hline c&d\\\hline 1&2\\\hline x&y\\\hline e&f")]
    [InlineData(@"a&b\\\hline c&d\\\hline e&f", 5, @"\\ x&y\\\hline", @"a&b\\\hline c&d\\\hline x&y\\\hline e&f")]
    [InlineData(@"a&b\\c&d\\e&f", 5, @"\\x&y\\", @"a&b\\c&d\\x&y\\e&f")]
    [InlineData(@"Day&Price\\\hline c&d\\e&f\\\hline Sum&9", 16, @"\\x&y", @"Day&Price\\\hline c&d\\e&f\\x&y\\\hline Sum&9")]
    [InlineData(@"Day&Price\\\hline c&d\\e&f\\\hline Sum&9", 1, @"\\ x&y", @"Day&Price\\\hline x&y\\c&d\\e&f\\\hline Sum&9")]
    [InlineData(@"a&b\\\midrule c&d\\\midrule e&f", 5, @"\\x&y", @"a&b\\\midrule c&d\\\midrule x&y\\\midrule e&f")]
    [InlineData(@"a&b\\\hline\hline c&d\\[2pt]\hline e&f", 9, @"\\x&y", @"a&b\\\hline\hline c&d\\[2pt]\hline e&f\\\hline x&y")]
    [InlineData(@"a&b\\[2pt] c&d\\[2pt] e&f", 5, @"\\x&y", @"a&b\\[2pt] c&d\\x&y\\[2pt] e&f")]
    [InlineData(@"a&b\\\hline\endhead c&d\\\hline e&f", 1, @"\\x&y", @"a&b\\\hline\endhead x&y\\\hline c&d\\\hline e&f")]
    [InlineData(@"a&b\\\hline c&d\\\hline e&f", 1, @"\\\hline x&y", @"a&b\\\hline x&y\\\hline c&d\\\hline e&f")]
    [InlineData(@"Day&Price\\\hline c&d\\e&f", 1, @"\\\hline x&y", @"Day&Price\\\hline x&y\\c&d\\e&f")]
    [InlineData(@"a&b\\\rowcolor{red}c&d\\\rowcolor{red}e&f", 5, @"\\x&y", @"a&b\\\rowcolor{red}c&d\\x&y\\\rowcolor{red}e&f")]
    public void WhatIsPutIntoATableLeavesItsMarkupAround(string rows, int place, string added, string expected)
    {
        // A leading \\ puts the new row behind the one with the caret, a trailing \\ before it.
        // Rules follow the pattern of the table: where \hline stands between all rows, the new one
        // gets its own, but a line below the heading alone is not repeated, so Day&Price\\\hline
        // d&e becomes Day&Price\\\hline x&y\\d&e. A row break that the added markup brings twice,
        // or a \hline the table has already, is not doubled.
        var editor = OpenTable($"\\begin{{tabular}}{{ll}}{rows}\\end{{tabular}}\nBelow");
        editor.MoveCaretTo(place);
        editor.InsertMarkupText(added);
        Assert.Equal($"\\begin{{tabular}}{{ll}}{expected}\\end{{tabular}}\nBelow", editor.Text);
        // The caret must stand behind the last letter that was added, also where the added markup
        // ends with \\ or \hline. The verbatim string is two backslashes, so an inner table, which
        // begins with \begin, is left out of this check.
        if (added.StartsWith(@"\\")) Assert.Equal('y', editor.GetCodepointAt(editor.CaretPosition - 1));
    }

    /// <summary>
    /// How much of the inner table is selected decides. Its one letter a, from 0 to 1, is replaced
    /// and the inner table stays, but a\\b from 0 to 3 spans several cells and goes with its
    /// markup, so x is left alone in the outer cell. The outer separator &amp; remains also when
    /// nothing is typed.
    /// </summary>
    [Theory]
    [InlineData(@"\begin{tabular}{l}a\end{tabular}&b", 0, 1, "x", @"\begin{tabular}{l}x\end{tabular}&b")]
    [InlineData(@"\begin{tabular}{l}a\\b\end{tabular}&b", 0, 3, "x", "x&b")]
    [InlineData(@"q&\begin{tabular}{l}a\\b\end{tabular}", 2, 5, "", "q&")]
    public void ATableThatIsDeletedInACellLeavesTheOneAround(string cells, int start, int end, string typed, string expected)
    {
        var editor = OpenTable($"\\begin{{tabular}}{{ll}}{cells}\\end{{tabular}}\nBelow");
        editor.Select(start, end);
        if (typed == "") editor.DeleteSelection();
        else editor.InsertText(typed);
        Assert.Equal($"\\begin{{tabular}}{{ll}}{expected}\\end{{tabular}}\nBelow", editor.Text);
    }

    [Theory]
    [InlineData(@"a&b\\\hline &\\c&d", 4, 4, @"a&b\\\hline c&d", 3, 4)]
    [InlineData(@"a&b\\\hline &\\c&d", 5, 5, @"a&b\\\hline c&d", 3, 4)]
    [InlineData(@"a&b\\\hline &\\c&d", 4, 5, @"a&b\\\hline c&d", 4, 4)]
    [InlineData(@"a&b\\\hline &\\c&d", 3, 5, @"a&b\\\hline c&d", 4, 4)]
    [InlineData(@"&\\c&d", 1, 1, "c&d", 0, 0)]
    [InlineData(@"c&d\\&\\&", 4, 7, "c&d", 3, 3)]
    [InlineData(@"a\\\\b", 2, 2, @"a\\b", 1, 2)]
    public void AnEmptyRowCanBeDeleted(string rows, int start, int end, string expected, int caretOfBackspace, int caretOfDelete)
    {
        var editor = OpenTable($"\\begin{{tabular}}{{ll}}{rows}\\end{{tabular}}\nBelow");
        // Both keys remove the same row and differ in where the caret goes: Backspace leaves it at
        // the end of the row above, Delete at the start of the row below. In a&b\\\hline &\\c&d
        // that is 3 behind b and 4 before c. With a selection in the row, both end at 4. The
        // \hline above stays.
        foreach (var (delete, caret) in (ReadOnlySpan<(EditAction, int)>)[(EditAction.DeletePrev, caretOfBackspace), (EditAction.DeleteNext, caretOfDelete)])
        {
            // The selection is set anew in each pass, since the Undo below brings back the text
            // for the second key and the place should come from the row of the test alone.
            editor.Select(start, end);
            Run(editor, delete);
            Assert.Equal(($"\\begin{{tabular}}{{ll}}{expected}\\end{{tabular}}\nBelow", TextSelection.Caret(caret)), (editor.Text, editor.Selection));
            editor.Undo();
        }
    }

    /// <summary>Also the first letter of a row; and behind an empty cell, nothing moves into another column.</summary>
    [Theory]
    [InlineData(@"\begin{tabular}{ll}a&b\\cd&e\end{tabular}", 4, 4, @"\begin{tabular}{ll}a&b\\d&e\end{tabular}")]
    [InlineData("Above\n\\begin{tabular}{ll}&bc\\end{tabular}", 5, 8, "Above\n\\begin{tabular}{ll}&c\\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}a\end{tabular}5% of it", 2, 3, "\\begin{tabular}{l}a\\end{tabular}\n% of it")]
    [InlineData(@"\begin{tabular}{ll}\multicolumn{2}{c}{Birds}\\a&b\end{tabular}", 0, 6, @"\begin{tabular}{ll}a&b\end{tabular}")]
    public void DeletedWordsLeaveTheOthersInTheirColumns(string markup, int start, int end, string expected)
    {
        // A selection that reaches over a cell end takes the letters but keeps the separators. In
        // the second row, 5 to 8 covers the line end, the end of the empty cell and b; just b
        // goes, so c stays in its column. A row selected up to its end, as Birds from 0 to 6, goes
        // with its \multicolumn. When the letter right behind \end{tabular} is deleted, a line
        // break is written there.
        var editor = OpenTable(markup);
        editor.Select(start, end);
        Run(editor, EditAction.DeleteNext);
        Assert.Equal(expected, editor.Text);
    }

    /// <summary>
    /// A plain \\ would end the row, so a line end typed in a cell is written as \newline. The
    /// empty braces close the command's name, which would otherwise run into the letters behind it
    /// as \newlineon.
    /// </summary>
    [Fact]
    public void ALineEndInACellIsOneThereAlsoBelowACaption()
    {
        var editor = OpenTable(@"\begin{longtable}{l}\caption{Birds}\\Heron\end{longtable}");
        editor.MoveCaretTo(editor.CodepointCount - 2);
        editor.InsertText("\n");
        Assert.Equal(@"\begin{longtable}{l}\caption{Birds}\\Her\newline{}on\end{longtable}", editor.Text);
    }

    /// <summary>However they come: from a web page, from a spreadsheet without styles, or as a table of our own.</summary>
    [Theory]
    [InlineData(0, 0, "NEW|a&b|c&d")]
    [InlineData(3, 3, "a&b|NEW|c&d")]
    [InlineData(4, 4, "a&b|NEW|c&d")]
    [InlineData(7, 7, "a&b|c&d|NEW")]
    [InlineData(0, 3, "NEW|c&d")]
    [InlineData(0, 4, "NEW|c&d")]
    [InlineData(3, 7, "a&b|NEW")]
    [InlineData(4, 7, "a&b|NEW")]
    public void RowsFromElsewhereAreRowsInATable(int start, int end, string expected)
    {
        // The caret stands at the edge of a row here, at 0, 3, 4 or 7, so the pasted rows go
        // between the others or replace whole selected rows. In the middle of a cell they would
        // fill existing cells, as PastedCellsFillThoseFromTheCaretOn tests.
        const string Markup = "\\begin{tabular}{ll}1 %&2\\\\3&4\\end{tabular}";
        // In LaTeX a bare % begins a comment, so the source needs it escaped to show it. The x and
        // its line end put the table at 2, and its last letter ends at 11, which is the range
        // copied below.
        var source = OpenTable("x\n" + Markup.Replace("%", @"\%") + "\ny");
        var editor = OpenTable("");
        Action[] pastes = [
            () => Paste(editor, "<table><tr><td>1 %</td><td>2</td></tr><tr><td>3</td><td>4</td></tr></table>", ClipboardFormat.Html),
            () => Paste(editor, "1 %\t2\r\n3\t4\r\n", ClipboardFormat.PlainText),
            () =>
            {
                source.Select(2, 11);
                source.Copy();
                editor.Paste();
            }];
        foreach (var paste in pastes)
        {
            // The text is set again for each way of pasting, so all three start from the same
            // table although they share one editor.
            editor.Text = @"\begin{tabular}{|l|l|}\hline a&b\\c&d\\\hline\end{tabular}";
            editor.Select(start, end);
            paste();
            // In the expected strings | is short for a row end and NEW for the two pasted rows.
            // The % comes out escaped from HTML and from plain text too.
            var rows = expected.Replace("NEW", @"1 \%&2\\3&4").Replace("|", @"\\");
            Assert.Equal($@"\begin{{tabular}}{{|l|l|}}\hline {rows}\\\hline\end{{tabular}}", editor.Text);
        }
    }

    /// <summary>Copied from a spreadsheet or from a part of a table, and pasted with the caret in a cell, or with a cell selected as Tab leaves it.</summary>
    [Theory]
    [InlineData(@"ab&cd&ef\\g&h&i\\j&k&l", 4, 4, @"ab&1&2 \%\\g&3&4\\j&k&l")]
    [InlineData(@"ab&cd&ef\\g&h&i", 0, 2, @"1&2 \%&ef\\3&4&i")]
    [InlineData(@"a&b&c\\\hline d&ef&g\\\hline", 9, 9, @"a&b&c\\\hline d&1&2 \%\\&3&4\\\hline")]
    [InlineData(@"a&b&c\\&&\\&&\\d&e&f", 6, 6, @"a&b&c\\1&2 \%&\\3&4&\\d&e&f")]
    [InlineData(@"a&b&c\\&&\\d&e&f", 6, 6, @"a&b&c\\1&2 \%&\\3&4&\\d&e&f")]
    [InlineData(@"&&\\&&", 0, 0, @"1&2 \%&\\3&4&")]
    [InlineData(@"a&bc&d\\\multicolumn{2}{l}{e}&f\\g", 3, 3, @"a&1&2 \%\\\multicolumn{2}{l}{3}&4\\g")]
    [InlineData(@"a&bc&d\\g", 3, 3, @"a&1&2 \%\\g&3&4")]
    public void PastedCellsFillThoseFromTheCaretOn(string rows, int start, int end, string expected)
    {
        // The copied part runs from the second cell of one row to the second cell of the next, so
        // 3 stands in another column than 1 in the source. Pasted, it must have the same shape as
        // the two rows from HTML or plain text: 3 lands right below 1.
        var (source, editor) = (OpenTable(@"\begin{tabular}{lll}x&1&2 \%\\3&4&y\end{tabular}"), OpenTable(""));
        Action[] pastes = [
            () => Paste(editor, "<table><tr><td>1</td><td>2 %</td></tr><tr><td>3</td><td>4</td></tr></table>", ClipboardFormat.Html),
            () => Paste(editor, "1\t2 %\r\n3\t4\r\n", ClipboardFormat.PlainText),
            () =>
            {
                source.Select(2, 11);
                source.Copy();
                editor.Paste();
            }];
        foreach (var paste in pastes)
        {
            // The pasted cells replace the whole words of those they meet, even with the caret in
            // the middle of ef. Below the last row a new one is made, with an empty cell before
            // the column of the caret: &3&4. A cell over two columns takes the value for the
            // column it covers, so 3 goes into \multicolumn and 4 behind it.
            var markup = editor.Text = $"\\begin{{tabular}}{{lll}}{rows}\\end{{tabular}}\nBelow";
            editor.Select(start, end);
            paste();
            // The caret must end behind the 4, the last pasted letter, for all three sources, and
            // one Undo must bring back the exact markup, with rows that were added gone.
            Assert.Equal(($"\\begin{{tabular}}{{lll}}{expected}\\end{{tabular}}\nBelow", '4'), (editor.Text, (char)editor.GetCodepointAt(editor.CaretPosition - 1)));
            editor.Undo();
            Assert.Equal(markup, editor.Text);
        }
    }

    /// <summary>
    /// One column is filled downwards even from the start of a row, where several columns would
    /// come in as new rows. From 0, the values replace a and b; from 8, in the last row, the second
    /// value needs a new row with an empty first cell.
    /// </summary>
    [Theory]
    [InlineData("<tr><td>1</td></tr><tr><td><b>2</b></td></tr>", 2, @"a&1\\b&<b>2</b>\\c&")]
    [InlineData("<tr><td>1</td></tr><tr><td>2</td></tr>", 0, @"1&\\2&\\c&")]
    [InlineData("<tr><td>1</td></tr>", 2, @"a&1\\b&\\c&")]
    [InlineData("<tr><td>1</td></tr><tr><td>2</td></tr>", 8, @"a&\\b&\\c&1\\&2")]
    public void APastedColumnFillsTheOneWithTheCaret(string column, int caret, string expected)
    {
        var editor = OpenTable(@"\begin{tabular}{ll}a&\\b&\\c&\end{tabular}");
        editor.MoveCaretTo(caret);
        Paste(editor, $"<table>{column}</table>", ClipboardFormat.Html);
        Assert.Equal($@"\begin{{tabular}}{{ll}}{expected}\end{{tabular}}", editor.Text);
    }

    [Theory]
    [InlineData("r")]
    [InlineData("c")]
    [InlineData("p{2em}")]
    public void ATabInACellPushesNoWordOverTheNextOne(string column)
    {
        // In a right-aligned or centred column, text that grows wider begins further left. The tab
        // goes behind 6.40 at 11, and if it took part in the alignment like a letter, the number
        // would be pushed towards Cheese.
        var editor = OpenTable($@"\begin{{tabular}}{{l{column}l}}Cheese&6.40&5\end{{tabular}}");
        var glyphs = editor.TextComponent!.ResultGlyphs;
        // The left edge is read before the edit, as a number of its own to compare with; a shift
        // of up to half a unit is allowed.
        var left = glyphs[7].left;
        editor.MoveCaretTo(11);
        editor.InsertText("\t");
        Step(2);
        Assert.Equal(left, editor.TextComponent.ResultGlyphs[7].left, 0.5);
    }

    /// <summary>A letter behind a command would be a part of its name. With a style between them it is none, until that is left out or something is typed before it.</summary>
    [Theory]
    [InlineData(@"\begin{tabular}{l}\hline", @"\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}\hline\hline", @"\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}\toprule", @"\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}a\\\midrule", @"\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}a\\\cline{1-1}", @"\end{tabular}", "My ", "My ")]
    [InlineData(@"\begin{tabular}{l}a\\\addlinespace", @"\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}a\tabularnewline", @"\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}a\newline", @"\end{tabular}", "My ", "{}My ")]
    [InlineData(@"\begin{tabular}{ll}a&\centering", @"\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}\multicolumn{1}{c}{\raggedleft", @"}\end{tabular}")]
    [InlineData(@"\begin{longtable}{l}a\\\endhead", @"\end{longtable}")]
    [InlineData(@"\begin{center}\centering", @"\end{center}")]
    [InlineData(@"\begin{table}\small", @"\begin{tabular}{l}a\end{tabular}\end{table}")]
    [InlineData(@"\centering", "")]
    [InlineData(@"Wait\ldots", "", "My ", "{}My ")]
    [InlineData(@"Wait\newline", "")]
    [InlineData(@"Wait\ldots", "", " My ", "{} My ")]
    [InlineData(@"\begin{tabular}{l}Wait\ldots", @"\end{tabular}", " My ", "{} My ")]
    [InlineData(@"\begin{tabular}{l}\hline", @"\end{tabular}", " My ", "{} My ")]
    [InlineData(@"\begin{tabular}{l}Wait\ldots", @"\end{tabular}", "My ", "{}My ")]
    public void ACommandStaysOneWhateverIsTypedBehindIt(string before, string behind, string added = "My ", string written = " My ")
    {
        // A row says what is typed and what must be written. Behind \hline the editor adds a
        // space, giving \hline My, while behind \ldots it writes {} to end the name. A typed space
        // is kept by {} before it. After \cline{1-1} the closing brace has ended the command, so
        // nothing is added.
        var editor = Open();
        foreach (var (rule, modifier) in (IEnumerable<(ParseRule, BaseModifier)>)
            [(new TabularParseRule(), new TableModifier()), (new LatexCommandRule(), new BoldModifier()), (new LatexTextRule(), new EmptyModifier())])
            editor.TextComponent!.Styles.Add(Style.FromSource(rule, modifier));
        foreach (var word in (string[])[@"\textbf{Word}", "<b>Word</b>"])
        {
            var markup = $"one\n{before}{word}{behind}\nlast";
            editor.Text = markup;
            var shown = editor.Read(0, editor.CodepointCount);
            var place = shown.IndexOf("Word");
            // Three edits far from the command, at the start, behind "one" and at the end, must
            // change nothing but their own place. The fourth is typed right before the styled
            // word, which is behind the command.
            foreach (var (caret, typed, expected) in ((int, string, string)[])
            [
                (0, "x", $"x{markup}"), (3, "x", markup.Insert(3, "x")), (editor.CodepointCount, "x", $"{markup}x"),
                (place, added, $"one\n{before}{written}{word}{behind}\nlast"),
            ])
            {
                editor.MoveCaretTo(caret);
                // Letters come one at a time, so the separator has to be written with the first
                // and not again with those that follow.
                foreach (var letter in typed) editor.InsertText(letter.ToString());
                // What is seen gains just the typed letters. An added space or {} must stay
                // hidden, even though the source in the next check has it.
                Assert.Equal(shown.Insert(caret, typed), editor.Read(0, editor.CodepointCount));
                Assert.Equal(expected, editor.Text);
                while (editor.CanUndo) editor.Undo();
                Assert.Equal(markup, editor.Text);
            }
        }
    }

    /// <summary>
    /// The copied range is a, the cell end and b. Inside backticks an &amp; or a table would be
    /// shown as plain code, so the cells arrive with a tab between them. Position 8 is behind make,
    /// since the backticks are not counted.
    /// </summary>
    [Fact]
    public void CellsThatArePastedIntoCodeAreTextThere()
    {
        var (source, editor) = (OpenTable(@"\begin{tabular}{ll}a&b\\c&d\end{tabular}"), OpenTable(""));
        editor.TextComponent!.Styles.Add(Style.FromSource(new CodeSpanRule(), new HighlightModifier()));
        editor.Text = "run `make all` first";
        source.Select(0, 3);
        source.Copy();
        editor.MoveCaretTo(8);
        editor.Paste();
        Assert.Equal("run `makea\tb all` first", editor.Text);
    }

    /// <summary>In a cell, these begin a comment, another cell or a group. A name stays one.</summary>
    [Theory]
    [InlineData("10%", @"10\%"), InlineData("R&D", @"R\&D"), InlineData("{a}", @"\{a\}"), InlineData("2 * 3 <b>@anna</b>", "2 * 3 <b>@anna</b>")]
    public void WhatIsCopiedFromALineStandsInACellAsItWas(string copied, string expected)
    {
        var editor = OpenTable($"Save {copied} now\n\\begin{{tabular}}{{ll}}Tea&2\\\\Milk&1\\end{{tabular}}\nbye");
        editor.TextComponent!.Styles.Add(Style.FromSource(new TriggerWordParseRule(), new UnderlineModifier()));
        var seen = editor.VisibleText;
        editor.Select(5, seen.IndexOf(" now", StringComparison.Ordinal));
        var words = editor.SelectedText;
        editor.Copy();
        // The place is found in the visible text by the row end that follows 2, and one is added
        // to stand behind that number and still in its cell.
        var cell = seen.IndexOf("2\u2029Milk", StringComparison.Ordinal) + 1;
        editor.MoveCaretTo(cell);
        editor.Paste();
        // The visible text must gain the very words that were copied, while the source has them
        // escaped, as in 10\%. The pattern cuts out the first cells of the table, which lies on
        // one line, so the copied line above it plays no part.
        Assert.Equal((seen.Insert(cell, words), $"Tea&2{expected}\\\\Milk"), (editor.VisibleText, Regex.Match(editor.Text, "Tea.*Milk").Value));
    }
}
