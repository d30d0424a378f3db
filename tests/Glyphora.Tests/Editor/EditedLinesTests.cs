/*
 * Edits fields at random and in fixed cases, and compares each with a second field that comes by
 * the same text in another way. That one reads the saved text anew, is made to read all of its
 * text for each edit, or is switched off so that only its text component reads. The random tests
 * draw from Lines, Typed and Tables, and everything in a round follows from its seed, which a
 * failure names. Step has to run between a change and a look at what is shown or at the cells,
 * while Text and VisibleText are compared without it in the fixed cases.
 */
using static Halvane.EditAction;

namespace Halvane.Tests.Editor;

/// <summary>An edit changes the lines that it is made in, whatever those further up or down would mean if they were read by themselves.</summary>
public sealed class EditedLinesTests : EditorFixture
{
    /// <summary>
    /// List markers, escapes and tags in places where they mean different things: at the start of a
    /// line, in a style, in code, in a link and in a cell. Lines are drawn by index, so adding or
    /// moving one changes the text that a seed gives, and a noted seed no longer repeats its
    /// failure.
    /// </summary>
    static readonly string[] Lines =
    [
        "<h1>1. One</h1>", "<h1>- Two</h1>", "<b>1999. A good year</b>", "<b>* x</b> y", "1\\. Harbour", "\\- rope", "2\\) ferry", "12. <b>Dec</b>", "- tea",
        "1. cup", "2. pot", "  - sugar", "plain words", "", "a <b>bold</b> *word*", "a\\*b\\* and \\<b>",
        "a `1. <b>c*d*</b>` e", "`- x`", "[1. home](u) \\~~a\\~~", "<i>2) so</i>", "\\begin{tabular}{ll}1. a&- b\\\\<b>- c</b>&5\\%\\end{tabular}",
    ];

    static readonly string[] Typed = ["x", " ", "\n", "1", ".", "-", "- ", "1. ", "*", "~~", "`", "<", "\\", "12", "ab cd", "a\nb", "[", ")"];

    [Fact]
    public void WhatStandsOutsideOfTheEditedLinesIsSeenAndSavedAsBefore()
    {
        var (editor, reader) = (AddAll(), AddAll());
        // Both fields need the h1 of the sample lines, or they would read the same text
        // differently.
        foreach (var one in (GlyphoraEditable[])[editor, reader])
            one.TextComponent!.Styles.Add(Style.Tag(new SizeModifier { Size = UnitValue.Percent(150) }, "h1"));
        // To repeat one failure, set EDITOR_SEED to the seed it names and EDITOR_STEPS to 8, which
        // makes a count of 1. With neither set, seeds 1 to 500 are run; with fewer than 8 steps,
        // none.
        var first = int.Parse(Environment.GetEnvironmentVariable("EDITOR_SEED") ?? "1");
        var count = int.Parse(Environment.GetEnvironmentVariable("EDITOR_STEPS") ?? "4000") / 8;
        for (var seed = first; seed < first + count; seed++)
        {
            var random = new Random(seed);
            editor.Text = string.Join('\n', random.GetItems(Lines, random.Next(2, 7)));
            Step();
            var (saved, seen, shown) = (editor.Text, editor.VisibleText, Shown(editor.TextComponent!));
            var (from, to) = (random.Next(seen.Length + 1), random.Next(seen.Length + 1));
            // Two times in three there is only a caret. Otherwise the selection may run backwards,
            // as its ends are put in order only after Select.
            if (random.Next(3) > 0) to = from;
            editor.Select(from, to);
            (from, to) = (Math.Min(from, to), Math.Max(from, to));
            var typed = random.Next(4) == 0 ? "" : random.GetItems(Typed, 1)[0];
            if (typed != "") editor.InsertText(typed);
            else if (from != to) editor.DeleteSelection();
            else editor.Execute(random.Next(2) == 0 ? DeletePrev : DeleteNext);

            // Counts the letters before the edited lines. The search begins at from - 2 to pass
            // over a line end right before the caret, since a backspace there joins the line
            // above: in "ab\ncd", 3 gives 0, but 4 gives 3.
            var above = from < 2 ? 0 : seen.LastIndexOf('\n', from - 2) + 1;
            // Counts the letters behind the edited lines, and passes over a line end right at the
            // edit, which a delete would take away. In "ab\ncd\nef", 2 leaves only the 2 letters
            // of "ef", but 1 leaves 5.
            var below = seen.IndexOf('\n', Math.Min(seen.Length, to + 1)) is >= 0 and var end ? seen.Length - end - 1 : 0;
            AssertKept(above, below);
            while (editor.CanUndo) editor.Undo();
            // With everything undone no line counts as edited, so the whole text must look as it
            // did at first.
            AssertKept(seen.Length, 0);

            void AssertKept(int first, int last)
            {
                // The second field knows only the saved text. Checking both shows that the edit
                // left the other lines alone, and that saving it did too.
                reader.Text = editor.Text;
                Step();
                foreach (var now in (string[][])[Shown(editor.TextComponent!), Shown(reader.TextComponent!)])
                    Assert.True(now.Take(first).SequenceEqual(shown.Take(first)) && now.TakeLast(last).SequenceEqual(shown.TakeLast(last)),
                        $"seed {seed}: «{typed}» at {from}..{to}\n{saved}\n→\n{editor.Text}\n\n{string.Join(' ', now)}");
            }
        }
    }

    /// <summary>A block of code that has no end has the whole text read for each edit. Without one, the lines around the edit are enough.</summary>
    [Fact]
    public void ReadingTheLinesAroundAnEditGivesWhatReadingTheWholeTextDoes()
    {
        // The two endings differ in length, so each is cut off by its own length before the fields
        // are compared.
        const string end = "\n\nThe end", begun = "\n\n```", caption = "\\begin{table}\\caption{Birds}\\begin{tabular}{l}Heron\\end{tabular}\\end{table}";
        var (editor, whole) = (AddAll(), AddAll());
        foreach (var one in (GlyphoraEditable[])[editor, whole])
            one.TextComponent!.Styles.Add(Style.Tag(new SizeModifier { Size = UnitValue.Percent(150) }, "h1"));
        var first = int.Parse(Environment.GetEnvironmentVariable("EDITOR_SEED") ?? "1");
        var count = int.Parse(Environment.GetEnvironmentVariable("EDITOR_STEPS") ?? "4000") / 8;
        for (var seed = first; seed < first + count; seed++)
        {
            var random = new Random(seed);
            var markup = string.Join('\n', random.GetItems([.. Lines, caption], random.Next(4, 12)));
            (editor.Text, whole.Text) = (markup + end, markup + begun);
            var deeds = markup;
            for (var i = 0; i < 6; i++)
            {
                // Edits stay within the part that both fields share; the ending isn't touched, so
                // places mean the same in both.
                var length = editor.CodepointCount - end.Length;
                var (from, typed) = (random.Next(length + 1), random.GetItems(Typed, 1)[0]);
                // Half of the eight deeds insert, and the others are one each of undo, redo,
                // deleting and pasting. Six in a row on one text give undo and redo something to
                // work on.
                var (to, deed) = (random.Next(3) > 0 ? from : Math.Min(length, from + random.Next(12)), random.Next(8));
                deeds += $"\n\n{deed}: «{typed}» at {from}..{to}";
                foreach (var one in (GlyphoraEditable[])[editor, whole])
                {
                    one.Select(from, to);
                    if (deed == 0) one.Undo();
                    else if (deed == 1) one.Redo();
                    else if (deed == 2) one.Execute(DeletePrev);
                    else if (deed == 3) one.PasteFromItems([new(ClipboardFormat.PlainText, typed)]);
                    else one.InsertText(typed);
                }
                Step();
                // The log keeps each deed with the text after it, so that a failure shows the
                // whole way there.
                deeds += "\n" + whole.Text;
                Assert.True(SavedWithoutEnd(editor) == SavedWithoutEnd(whole), $"seed {seed}: {deeds}\n\n{editor.Text}");
                var (shown, expected) = (Shown(editor.TextComponent!).SkipLast(end.Length), Shown(whole.TextComponent!).SkipLast(begun.Length));
                Assert.True(shown.SequenceEqual(expected), $"seed {seed}: {deeds}\n\n{editor.Text}");
            }
        }

        // An escape that isn't needed may be there or not.
        static string SavedWithoutEnd(GlyphoraEditable editor) => editor.Text[..editor.Text.LastIndexOf('\n')].Replace("\\", "");
    }

    /// <summary>
    /// Tables beside text, in a caption and within each other, and styles that open in one line and
    /// close in another, so that a table may come to stand between the two.
    /// </summary>
    static readonly string[] Tables =
    [
        "\\begin{tabular}{ll}1. a&- b\\\\<b>- c</b>&5\\%\\end{tabular}", "so \\begin{tabular}{l}a \\\\ b\\end{tabular} it is", "\\centering\\begin{tabular}{l}Post\\end{tabular}",
        "\\renewcommand{\\arraystretch}{2}\\begin{tabular}{l}Tea\\end{tabular}", "\\begin{table}\\caption{Birds}\n\\begin{tabular}{l}Heron\\end{tabular}\\end{table}",
        "<b>from here", "to here</b>", "~~on and", "on~~", "  goes on",
        "\\begin{tabular}{|l|l|}\n\\hline\na & \\begin{tabular}{l}b\\\\c\\end{tabular}\\\\\n\\hline\n\\end{tabular}",
    ];

    /// <summary>In a field, tables are read without the text between them.</summary>
    [Fact]
    public void TheCellsOfAFieldAreThoseOfATextThatIsReadWhole()
    {
        var (editor, reader) = (AddAll(), AddAll());
        // With the field switched off, its text component reads the text that it is given as a
        // whole, which is what the editor's cells are measured against.
        reader.Enabled = false;
        var first = int.Parse(Environment.GetEnvironmentVariable("EDITOR_SEED") ?? "1");
        var count = int.Parse(Environment.GetEnvironmentVariable("EDITOR_STEPS") ?? "4000") / 16;
        for (var seed = first; seed < first + count; seed++)
        {
            var random = new Random(seed);
            // Tables are put in twice to make up about half of the draw: 22 of 43 entries.
            editor.Text = string.Join('\n', random.GetItems([.. Lines, .. Tables, .. Tables], random.Next(5, 25)));
            var deeds = editor.Text;
            for (var i = 0; i < 4; i++)
            {
                var (from, typed) = (random.Next(editor.CodepointCount + 1), random.GetItems(Typed, 1)[0]);
                editor.Select(from, random.Next(3) > 0 ? from : Math.Min(editor.CodepointCount, from + random.Next(12)));
                editor.InsertText(typed);
                reader.TextComponent!.Text = editor.Text;
                Step();
                deeds += $"\n\n«{typed}» at {from}\n{editor.Text}";
                var (cells, expected) = (string.Join('\n', CellsOf(editor)), string.Join('\n', CellsOf(reader)));
                Assert.True(cells == expected, $"seed {seed}: {deeds}\n\n{cells}\n\n{expected}");
            }
        }

        // Describes each cell by its text, its place and the settings of its table. Sorting by
        // start, end and row keeps the order in which the spans were found out of the comparison.
        static IEnumerable<string> CellsOf(GlyphoraEditable editor) =>
            from span in editor.TextComponent!.AttributeParser!.Spans.ToArray()
            where span.payload is TableCellSpec
            let cell = (TableCellSpec)span.payload!
            let table = cell.table!
            orderby span.start, span.end, cell.row
            select $"{Drawn(editor)[span.start..span.end]}: {cell.row}, {cell.column} of {table.RowCount}, {table.arrayStretch}, {table.placement}, {cell.isCaption}";
    }

    /// <summary>The digit of a number has no escape: that of the full stop behind it stays one without the digit.</summary>
    [Theory]
    [InlineData("<h1>1. One</h1>\n- rope\n<h1>2. Two</h1>", 11, 11, "\n", "<h1>1. One</h1>\n- rope\n- \n<h1>2. Two</h1>")]
    [InlineData("<h1>1. One</h1>", 3, 4, "", "<h1>1. ne</h1>")]
    [InlineData("<h1>1. One</h1>", 3, 3, "x", "<h1>1. xOne</h1>")]
    [InlineData("<h1>1. One</h1>", 0, 1, "2", "<h1>2. One</h1>")]
    [InlineData("<h1>1. One</h1>", 0, 0, "\n", "\n<h1>1. One</h1>")]
    [InlineData("x\n<b>- One</b>", 0, 2, "", "<b>- One</b>")]
    [InlineData("x~~<b>y</b>~~\nz", 8, 8, "*", "x~~<b>y</b>~~\nz*")]
    [InlineData("\\begin{tabular}{l}a\\end{tabular}\n`b`", 1, 1, "`", "\\begin{tabular}{l}a\\`\\end{tabular}\n`b`")]
    [InlineData("\\begin{tabular}{ll}a&b\\end{tabular}\n5` wide", 1, 1, "`", "\\begin{tabular}{ll}a\\`&b\\end{tabular}\n5\\` wide")]
    [InlineData("b\\`\n`- x`", 3, 5, "", "b\\`\n`x`")]
    [InlineData("x ``a`b`` c", 0, 0, "`", "\\`x ``a`b`` c")]
    [InlineData("`- x`\na\n`b`\n```", 3, 3, "`", "\\`- x\\`\\`\na\n`b`\n\\`\\`\\`")]
    [InlineData("1\\. Harbour", 0, 1, "A", "A. Harbour")]
    [InlineData("1\\. Harbour", 0, 1, "", ". Harbour")]
    [InlineData("1\\. Harbour", 0, 1, "2", "2\\. Harbour")]
    [InlineData("1\\. Harbour", 1, 1, "x", "1x. Harbour")]
    [InlineData("x\n12\\) Dec", 2, 4, "A", "x\nA) Dec")]
    [InlineData("\\- x", 1, 1, "x", "\\-x x")]
    public void TextThatCouldBeMarkupStaysText(string markup, int start, int end, string typed, string expected)
    {
        // Start and end count visible letters, not those of the markup: in "<h1>1. One</h1>", 3 to
        // 4 is the O, and deleting it leaves "1. ne".
        var (editor, reader) = (AddAll(), AddAll());
        editor.TextComponent!.Styles.Add(Style.Tag(new SizeModifier { Size = UnitValue.Percent(150) }, "h1"));
        editor.Text = markup;
        var seen = editor.VisibleText;
        editor.Select(start, end);
        if (typed == "\n") editor.Execute(InsertNewline);
        else if (typed != "") editor.InsertText(typed);
        else editor.DeleteSelection();
        Assert.Equal(expected, editor.Text);
        // Only the editor was given h1, so the reader gets the same text with u instead. Replacing
        // "h1>" changes opening and closing tags alike, and as only letters are compared, the
        // different look doesn't matter.
        reader.Text = expected.Replace("h1>", "u>");
        Assert.Equal(editor.VisibleText, reader.VisibleText);
        // A single undo has to be enough, also where the edit changed escapes far from the caret.
        editor.Undo();
        Assert.Equal(seen, editor.VisibleText);
    }
}
