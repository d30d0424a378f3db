/*
 * Compares a text of which only a part is laid out with the same text laid out in full.
 * LayOutWhole raises the threshold for windowing, records where each character stands, and lowers
 * it again; Scroll then moves through the windowed text and holds what is visible against that
 * record. The record belongs to one state of the text, so LayOutWhole has to run again after an
 * edit and before the next Scroll. A table of 6000 rows is checked without a record, by reading
 * its rows.
 */
using Halvane.Tests.Components;

namespace Halvane.Tests.Editor;

/// <summary>Of a long text only a part is laid out. Wherever that begins and ends, what is seen looks as if it were all of it.</summary>
public sealed class LongEditorTests : EditorFixture
{
    /// <summary>
    /// Filled by LayOutWhole and read by Scroll. The key is a codepoint in the document, which
    /// stays the same however much of the text is laid out.
    /// </summary>
    readonly Dictionary<int, (float X, double Y)> whole = [];

    static string Join(int count, Func<int, string> part) => string.Join('\n', Enumerable.Range(1, count).Select(part));

    /// <summary>
    /// The number of a row stands in its first and last cell, as in "Day 7" and "7.50", so that a
    /// row put together from cells of different rows can be told.
    /// </summary>
    static string Table(int rows) => @"\begin{tabular}{|l|l|r|}"
        + string.Concat(Enumerable.Range(1, rows).Select(static row => $@"\hline Day {row}&Bakery and market&{row}.50\\")) + @"\hline\end{tabular}";

    /// <summary>
    /// Each text must be long enough to be windowed at the threshold that LayOutWhole sets, or its
    /// last assertion fails. The verbatim strings take their line breaks from {'\n'}, as \n would
    /// be two characters there.
    /// </summary>
    static string Write(string kind) => kind switch
    {
        "tables" => Join(20, static i => $"Month {i}\n{Table(60)}"),
        "small tables" => Join(150, static i => $"Week {i}\n{Table(7)}"),
        "a long table" => $"The year\n{Table(2000)}\nThe end",
        "tables with captions" => Join(20, static i => $@"Month {i}{'\n'}\begin{{table}}\caption{{All of month {i}}}{Table(60)}\end{{table}}"),
        "tables in tables" => Join(10, static i => $@"Month {i}{'\n'}\begin{{tabular}}{{|l|l|}}\hline Paul&{Table(50)}\\\hline Mary&{Table(50)}\\\hline\end{{tabular}}"),
        "lists" => Join(1500, static i => $"{i}. <b>item</b> of the list"),
        "bold" => $"Plain\n<b>{Join(2500, static i => $"Line {i}")}</b>\nPlain",
        "a tag without an end" => $"Plain\n<b>{Join(2500, static i => $"Line {i}")}",
        "formulas" => Join(2000, static i => $"Number {i}: $$x^{i}$$"),
        _ => throw new ArgumentException(kind),
    };

    /// <summary>
    /// Raw markup and the text without an editor are tried only for kinds whose name ends with
    /// "tables", which "tables with captions" and "a long table" don't. That makes three kinds with
    /// four cases and six with two, 24 in all.
    /// </summary>
    public static TheoryData<string, MarkupVisibility?> Cases => new(
        from kind in (string[])["tables", "small tables", "a long table", "tables with captions", "tables in tables", "lists", "bold", "a tag without an end", "formulas"]
        from visibility in (MarkupVisibility?[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange, MarkupVisibility.Raw, null]
        where kind.EndsWith("tables") || visibility is MarkupVisibility.Hidden or MarkupVisibility.RevealActiveRange
        select (kind, visibility));

    /// <param name="kind">What is in the text.</param>
    /// <param name="visibility">Null for a text without an editor.</param>
    [Theory, MemberData(nameof(Cases))]
    public void What_is_seen_of_a_long_text_looks_as_when_all_of_it_is_laid_out(string kind, MarkupVisibility? visibility)
    {
        var editor = AddRich();
        var text = editor.TextComponent!;
        text.FontSize = 20;
        if (visibility is { } shown)
        {
            (editor.MarkupVisibility, editor.Text) = (shown, Write(kind));
            editor.MoveCaretTo(0);
            // A table put in at the top shifts the rest of the text, and the undo below takes it
            // out while the view is scrolled down. It is pasted as source so that its tags become
            // a table.
            Paste(editor, $"Another\n{Table(300)}\n", ClipboardFormat.GlyphoraSource);
            LayOutWhole(text);
            Scroll(text, 500, 15);
            editor.Undo();
            editor.ReadOnly = true;
        }
        else
        {
            editor.Enabled = false;
            var document = new Rope();
            document.SetText(Write(kind));
            text.SetDocument(document, takeOwnership: true);
        }
        // The undo has moved the characters back, so the record made with the pasted table no
        // longer fits. This new one serves the three scrolls that follow, and the change of
        // ReadOnly between them must therefore move nothing.
        LayOutWhole(text);
        Scroll(text, 150, 30);
        text.ScrollToCodepoint(text.Document!.CodepointCount * 2 / 3);
        Scroll(text, -150, 20);
        editor.ReadOnly = false;
        text.ScrollDocumentTo(double.PositiveInfinity);
        Scroll(text, -150, 10);
    }

    [Theory, InlineData(MarkupVisibility.Hidden), InlineData(MarkupVisibility.RevealActiveRange)]
    public void A_table_that_is_too_long_to_be_laid_out_is_seen_in_rows(MarkupVisibility visibility)
    {
        var editor = AddRich();
        var text = editor.TextComponent!;
        text.FontSize = 20;
        (editor.MarkupVisibility, editor.Text) = (visibility, Table(6000));
        Step(3);
        foreach (var part in (double[])[0.3, 0.6, 0.9])
        {
            text.ScrollToCodepoint((int)(text.Document!.CodepointCount * part));
            Step(5);
            // Glyphs at the same rounded height make up a row, and their characters are joined in
            // the order of the glyphs. Those near the upper edge are left out.
            var rows = Places(text).Where(glyph => glyph.At.Y > text.DocumentTop + 20 && glyph.At.Y < text.DocumentTop + text.ViewportSize.Y)
                .GroupBy(static glyph => Math.Round(glyph.At.Y), glyph => text.Document.GetCodepointRange(glyph.Place, 1))
                .Select(static row => string.Concat(row)).ToList();
            Assert.NotEmpty(rows);
            // The \1 demands the same number at both ends: "Day 20Bakery and market20.50" passes,
            // one that ends in 21.50 doesn't. Spaces between the words may be missing.
            Assert.All(rows, static row => Assert.Matches(@"^Day ?(\d+)Bakery ?and ?market\1\.50$", row));
        }
    }

    void LayOutWhole(GlyphoraBase text)
    {
        // The record has to be taken between the two changes of the threshold, while nothing is
        // windowed. The assertions on IsWindowed make sure that two different layouts are
        // compared, not the same one twice.
        GlyphoraSettings.VirtualizationThreshold = int.MaxValue;
        Step(3);
        Assert.False(text.IsWindowed);
        whole.Clear();
        foreach (var (place, at) in Places(text)) whole.Add(place, at);
        GlyphoraSettings.VirtualizationThreshold = 1 << 14;
        Step(3);
        Assert.True(text.IsWindowed);
    }

    void Scroll(GlyphoraBase text, double step, int times)
    {
        // The check comes before the step, so the place where the view stands at the start is
        // checked too. With a step of 150 and 30 rounds, the offsets 0 to 4350 are checked and the
        // view is left at 4500.
        for (var i = 0; i < times; i++, text.ScrollDocumentBy(0, step))
        {
            Step(3);
            Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
            var seen = Places(text).Where(glyph => glyph.At.Y > text.DocumentTop + 20 && glyph.At.Y < text.DocumentTop + text.ViewportSize.Y).ToList();
            Assert.NotEmpty(seen);
            // The whole text may stand higher or lower than in the record, so the shift is taken
            // from the first visible glyph. The others must share it within half a unit, while X
            // has to agree without any shift.
            var moved = whole[seen[0].Place].Y - seen[0].At.Y;
            foreach (var (place, at) in seen)
            {
                Assert.Equal(whole[place].X, at.X, 0.5f);
                Assert.Equal(whole[place].Y, at.Y + moved, 0.5);
            }
        }
    }

    /// <summary>Where the characters of the document stand in it. The number of a caption stands at one place of its markup.</summary>
    static IEnumerable<(int Place, (float X, double Y) At)> Places(GlyphoraBase text) => text.ResultGlyphs.ToArray()
        .Where(static glyph => glyph.shapedGlyphIndex >= 0)
        .Select(glyph => (Place: text.RenderedToDocumentCodepoint(glyph.cluster), (glyph.x, glyph.y + text.Window!.Top)))
        .DistinctBy(static glyph => glyph.Place);
}
