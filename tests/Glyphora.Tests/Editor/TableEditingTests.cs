using Zarnock.Engine.Input;

namespace Halvane.Tests.Editor;

public sealed class TableEditingTests : EditorFixture
{
    GlyphoraEditable OpenTable(string markup, params InputBehavior[] behaviors)
    {
        var editor = Open("", behaviors);
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.TextComponent.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        Step();
        return editor;
    }

    /// <summary>Also where a cell over several columns begins or ends the table, or a table fills a cell.</summary>
    [Theory]
    [InlineData(@"\multicolumn{2}{c}{Head}\\b&c", 4, @"\\x&y", @"\multicolumn{2}{c}{Head}\\x&y\\b&c")]
    [InlineData(@"\multicolumn{2}{c}{Head}\\b&c", 0, @"x&y\\", @"x&y\\\multicolumn{2}{c}{Head}\\b&c")]
    [InlineData(@"b&c\\\multicolumn{2}{c}{Foot}\\\hline", 8, @"\\x&y", @"b&c\\\multicolumn{2}{c}{Foot}\\x&y\\\hline")]
    [InlineData(@"b&c\\\multicolumn{2}{c}{Foot}", 4, @"x&y\\", @"b&c\\x&y\\\multicolumn{2}{c}{Foot}")]
    [InlineData(@"b&c\\\hline", 3, @"\begin{tabular}{l}x\end{tabular}", @"b&c\begin{tabular}{l}x\end{tabular}\\\hline")]
    public void WhatIsPutIntoATableLeavesItsMarkupAround(string rows, int place, string added, string expected)
    {
        var editor = OpenTable($"\\begin{{tabular}}{{ll}}{rows}\\end{{tabular}}\nBelow");
        editor.MoveCaretTo(place);
        editor.InsertMarkupText(added);
        Assert.Equal($"\\begin{{tabular}}{{ll}}{expected}\\end{{tabular}}\nBelow", editor.Text);
    }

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
}
