/*
 * Types, deletes and pastes in and around Markdown headings and lists, then checks the markup that
 * the editor holds afterwards. OpenPage builds an editor with heading and list styles, and the
 * tests drive it by places, keys and edit actions. Two of them also open the resulting markup in a
 * second editor and demand that both show the same, so that a text changed step by step can't
 * drift from one that is parsed at once.
 */
namespace Halvane.Tests.Editor;

/// <summary>Markup that has a line for itself, as the headings of Markdown.</summary>
public sealed class LineMarkupTests : EditorFixture
{
    GlyphoraEditable OpenPage(string markup)
    {
        var editor = Open();
        FirstSteps.AddHeadings((Glyphora)editor.TextComponent!);
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        Step();
        return editor;
    }

    /// <summary>
    /// Start and end count what is shown, without markers: "# Title\nText" shows ten characters, so
    /// 10 is its end. In "a\n# Title\nb", deleting 2 to 7 takes the title only and leaves an empty
    /// heading for the next words, while 2 to 8 also takes the line break, and the marker goes with
    /// it.
    /// </summary>
    [Theory]
    [InlineData("# Title\nText", 10, 10, "s", "# Title\nTexts")]
    [InlineData("Text", 4, 4, "\n# New\nx", "Text\n# New\nx")]
    [InlineData("Text", 0, 0, "## ", "## Text")]
    [InlineData("# Title", 5, 5, "s\nx", "# Titles\nx")]
    [InlineData("# Title", 0, 0, "A", "# ATitle")]
    [InlineData("a\n# Title\nb", 2, 2, "\n", "a\n\n# Title\nb")]
    [InlineData("a\n# Title\nb", 4, 4, "\n", "a\n# Ti\ntle\nb")]
    [InlineData("a\n# Title\nb", 2, 2, "\b", "a\nTitle\nb")]
    [InlineData("a\n# Title\nb", 2, 7, "New", "a\n# New\nb")]
    [InlineData("a\n# Title\nb", 2, 7, "\bNew", "a\n# New\nb")]
    [InlineData("a\n# Title\nb", 2, 8, "\b", "a\nb")]
    [InlineData("a\n# Title\nb", 2, 9, "\bc", "a\nc")]
    [InlineData("a\n# One\n# Two", 2, 9, "\bc", "a\n# c")]
    [InlineData("\\# no", 4, 4, "ne", "\\# none")]
    [InlineData("# Old", 0, 3, "# New", "# New")]
    [InlineData("# Old\nText", 0, 8, "## New", "## New")]
    [InlineData("# Title", 0, 0, "# ", "# Title")]
    [InlineData("# Title", 0, 0, "#1 ", "# #1 Title")]
    [InlineData("# Title", 0, 5, "1. May", "# 1. May")]
    [InlineData("- milk", 4, 4, "\n- rice", "- milk\n- rice")]
    [InlineData("- milk\n  - rice", 9, 9, "\n- oil", "- milk\n  - rice\n  - oil")]
    [InlineData("- milk", 4, 4, "\n1. May", "- milk\n- 1. May")]
    [InlineData("1. milk", 4, 4, "\n2. rice", "1. milk\n2. rice")]
    [InlineData("1. Call 5. floor", 5, 5, "\n", "1. Call \n2. 5. floor")]
    [InlineData("- Flour + sugar", 6, 6, "\n", "- Flour \n- + sugar")]
    [InlineData("1. 2 * 3", 1, 1, "\n", "1. 2\n2.  * 3")]
    [InlineData("- 5. floor", 0, 0, "\n", "- \n- 5. floor")]
    [InlineData("- bread - 2 loaves", 6, 6, "\nx", "- bread \n- x- 2 loaves")]
    public void A_heading_is_one_as_it_is_typed_and_saved(string markup, int start, int end, string keys, string saved)
    {
        var editor = OpenPage(markup);
        editor.Select(start, end);
        // Keys are sent one at a time because a marker takes shape while it is typed: "# " before
        // "# Title" ends as "# Title", but "#1 " there stays as words of the heading.
        foreach (var key in keys)
            if (key == '\n') Run(editor, EditAction.InsertNewline);
            else if (key == '\b') Run(editor, EditAction.DeletePrev);
            else Type(key.ToString());
        Assert.Equal(saved, editor.Text);
        // Equal markup isn't enough: what the edits left on screen must match what the same markup
        // gives when freshly opened.
        Assert.Equal(Shown(OpenPage(saved).TextComponent!), Shown(editor.TextComponent!));
        while (editor.CanUndo) editor.Undo();
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>
    /// Places count the marker here. In "# Title" the title begins at 2, where a line break puts an
    /// empty line above and "x" still lands in the title. At 4 it splits the title, and in an empty
    /// heading it begins a line below.
    /// </summary>
    [Theory]
    [InlineData("one\n# Title\ntwo", 6, "one\n\n# xTitle\ntwo")]
    [InlineData("# Title", 2, "\n# xTitle")]
    [InlineData("# Title", 4, "# Ti\nxtle")]
    [InlineData("# ", 2, "# \nx")]
    public void A_line_is_begun_above_a_heading_also_where_its_marker_is_seen(string markup, int caret, string saved)
    {
        var editor = OpenPage(markup);
        editor.MarkupVisibility = MarkupVisibility.RevealActiveRange;
        editor.MoveCaretTo(caret);
        Run(editor, EditAction.InsertNewline);
        Type("x");
        Assert.Equal(saved, editor.Text);
    }

    [Fact]
    public void A_heading_is_pasted_as_one_and_its_words_as_words()
    {
        var editor = OpenPage("## Title\nText\n");
        // The first ten shown characters are "Title\nText". The line break of the heading is among
        // them, so its marker is copied too.
        editor.Select(0, 10);
        Run(editor, EditAction.Copy, EditAction.MoveDocEnd, EditAction.Paste);
        Assert.Equal("## Title\nText\n## Title\nText", editor.Text);
        // Only the word "Title" is selected, without its line break, so it is pasted as plain
        // words behind "Text".
        editor.Select(0, 5);
        Run(editor, EditAction.Copy, EditAction.MoveDocEnd, EditAction.Paste);
        Type("s");
        Assert.Equal("## Title\nText\n## Title\nTextTitles", editor.Text);
        editor.MoveCaretTo(5);
        Paste(editor, "s\nMore");
        Assert.Equal("## Titles\nMore\nText\n## Title\nTextTitles", editor.Text);
        Assert.Equal(Shown(OpenPage(editor.Text).TextComponent!), Shown(editor.TextComponent!));
    }
}
