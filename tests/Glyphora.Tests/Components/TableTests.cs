/*
 * Checks how LaTeX tables inside a text are parsed, laid out, revealed and drawn. Tests build a
 * text on a TextHost, attach a style that joins a TabularParseRule to a TableModifier, and step
 * the host before reading glyphs, layout blocks or messages. Add does all this for the simple
 * cases; tests that need further styles before the first frame call host.Add themselves. The
 * modifier field is shared with the texts of a test, so changing its settings and stepping again
 * lays them out anew. Lines gives the left edge and baseline of the lines that have glyphs, in
 * buffer order.
 */
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Halvane.Tests.Components;

public sealed class TableTests : IDisposable
{
    readonly TextHost host = new();
    readonly TableModifier tables = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The host is stepped before returning, so callers can read layout results directly. They must
    /// step again after any change they make.
    /// </summary>
    Glyphora Add(string content, float width = 1000, float height = 600, float size = 40)
    {
        var text = host.Add(content, width, height, size);
        text.Styles.Add(Style.FromSource(new TabularParseRule(), tables));
        host.Step();
        return text;
    }

    /// <summary>Where the first letters of the lines stand.</summary>
    static (float X, float Y)[] Lines(Glyphora text) =>
        [.. text.Buffers!.lines.Span.ToArray().Where(line => line.glyphCount > 0).Select(line => (text.ResultGlyphs[line.glyphStart].left, line.baseline))];

    [Fact]
    public void Tables_look_as_they_should()
    {
        // A white shape fills the canvas behind the text, so the picture has a plain ground.
        host.Canvas.Add(new Zarnock.Engine.Scenes.Node("Ground", rect: UiRect.Fill()) { new Shape { Color = Color.White } });
        var text = Add("""
            \begin{table}\caption{High water}\begin{tabular}{lrr}\toprule Day & Morning & Evening\\
            \midrule Monday & 6:12 & 18:40\\Tuesday & 7:03 & 19:31\\\bottomrule\end{tabular}\end{table}
            Boats:
            \begin{tabular}{|l|c|r|}\hline\multicolumn{2}{|c|}{Boat} & Crew\\\hline Heron & blue & 4\\
            \cline{2-3} Gull & \multirow{2}{*}{white} & 12\\ Tern & & 7\\\hline\end{tabular}
            \begin{tabularx}{\textwidth}{l||X}Net & Knotted in winter by old men, who say that a good one outlives its boat.\\\hline Buoy & Red ones to port.\end{tabularx}
            \begin{tabular}{|c|c|}\hline אבג & \begin{tabular}{cc}1&2\\3&4\end{tabular}\\\hline\end{tabular}
            """, height: 1100);
        text.Color = Color.Hex("22304A");
        StoredPicture.Check(host.Draw(), "Tables", share: 0.002);
        Assert.Empty(host.Messages);
    }

    [Theory]
    [InlineData(3, 3)]
    [InlineData(200, 16)]
    public void Tables_that_hold_nothing_but_the_next_stand_inside_each_other_as_deep_as_is_sane(int written, int laidOut)
    {
        // Three tables give depths 0, 1 and 2 and no message. Of 200, only depths 0 to 15 are laid
        // out, and the rest is reported in a single message.
        var text = Add(string.Concat(Enumerable.Repeat(@"\begin{tabular}{c}", written)) + "a" + string.Concat(Enumerable.Repeat(@"\end{tabular}", written)));
        Assert.Equal(Enumerable.Range(0, laidOut), text.Buffers!.layoutBlocks.Span.ToArray().Select(block => block.depth).Order());
        Assert.Equal(written == laidOut ? 0 : 1, host.Messages.Count);
    }

    [Theory]
    [InlineData("{0}")]
    [InlineData(@"\begin{{tabular}}{{ll}}x&{0}\end{{tabular}}")]
    [InlineData("x\n{0}")]
    public void An_empty_last_cell_leaves_no_line_below_its_table(string around)
    {
        // The pattern goes through string.Format, which is why its literal braces are doubled and
        // only {0} is filled in.
        var text = Add(string.Format(around, @"\begin{tabular}{ll}a&b\\c&d\end{tabular}"));
        // The second content lacks just the letter d, so its end is the place before that letter
        // in the first, hence the minus one. Equal heights and carets mean that the empty cell
        // keeps its line without adding another below.
        var (height, caret) = (text.TextProcessor!.ResultHeight, Caret(text.CodepointCount - 1));
        text.Text = string.Format(around, @"\begin{tabular}{ll}a&b\\c&\end{tabular}");
        host.Step();
        Assert.Equal((height, caret), (text.TextProcessor!.ResultHeight, Caret(text.CodepointCount)));
        Assert.Empty(host.Messages);

        // The geometry is built anew on each call, so it is taken from the layout of the latest
        // step.
        Rect Caret(int place) => new CaretGeometry(text).CalculateCaretRect(place, CaretAffinity.Downstream);
    }

    [Theory]
    [InlineData("")]
    [InlineData("&c")]
    public void A_table_in_a_cell_may_end_with_an_empty_one(string next)
    {
        // The inner table ends in an empty cell, and the outer one then either ends its row or
        // goes on with another cell. Both ways must give exactly two layout blocks.
        var text = Add($@"\begin{{tabular}}{{lll}}a&\begin{{tabular}}{{ll}}b&\end{{tabular}}{next}\end{{tabular}}d");
        Assert.Equal((2, 0), (text.Buffers!.layoutBlocks.count, host.Messages.Count));
    }

    [Theory]
    [InlineData("x\n#\ny\nz")]
    [InlineData("#\n#\ny")]
    [InlineData(@"x\begin{tabular}{l}x#y\end{tabular}")]
    public void The_room_between_paragraphs_is_kept_above_a_table_and_below_it(string content)
    {
        // The # stands for a one-cell table, which keeps the inline data readable.
        var text = Add(content.Replace("#", @"\begin{tabular}{l}a\end{tabular}"));
        var (close, height) = (Lines(text), text.TextProcessor!.ResultHeight);
        // After and Before add up to 20 between neighbours, with nothing above the first or below
        // the last. For "x\n#\ny\nz" the four lines therefore move by 0, 20, 40 and 60, and the
        // height grows by 60.
        text.Styles.Add(Style.WholeText(new ParagraphSpacingModifier { After = UnitValue.Absolute(15), Before = UnitValue.Absolute(5) }));
        host.Step();
        Assert.Equal(close.Select((line, i) => line.Y + 20 * i), Lines(text).Select(line => line.Y));
        Assert.Equal(height + 20 * (close.Length - 1), text.TextProcessor.ResultHeight);
    }

    [Fact]
    public void A_table_can_be_revealed_letter_by_letter()
    {
        // With the manual clock the test alone moves Front, and Collapse keeps letters not yet
        // revealed out of the glyphs.
        var reveal = new RevealModifier { Clock = PlaybackClock.Manual, Collapse = true };
        var text = host.Add(@"x<r>\begin{tabular}{ll}a&b\\c</r>d&e\end{tabular}", 400, 300, 40);
        text.Styles.Add(Style.FromSource(new TabularParseRule(), tables));
        text.Styles.Add(Style.Tag(reveal, "r"));
        for (var front = 0; front < 5; front++)
        {
            reveal.Front = UnitValue.Absolute(front);
            host.Step();
            // x, d and e lie outside the tag and are there from the start. Front adds a, b and c
            // one by one; at 4 it has passed them and the count stays at six.
            Assert.Equal(3 + Math.Min(front, 3), text.ResultGlyphs.Length);
        }
        Assert.Empty(host.Messages);
    }

    [Theory]
    [InlineData(@"<r>\begin{tabular}{l}\hline e\\\hline\end{tabular}</r>", 1)]
    [InlineData(@"<r>\begin{tabular}{|l|}e\end{tabular}</r>", 1)]
    [InlineData(@"\begin{tabular}{|l|l}\hline&\end{tabular}", 0)]
    public void Lines_wait_for_a_table_of_which_nothing_is_shown(string content, int letters)
    {
        var reveal = new RevealModifier { Clock = PlaybackClock.Manual, Collapse = true };
        var text = host.Add(content, 400, 300, 40);
        text.Styles.Add(Style.FromSource(new TabularParseRule(), tables));
        text.Styles.Add(Style.Tag(reveal, "r"));
        // Frames run while the letters are still hidden, so borders without any shown cell are
        // laid out and drawn before Front moves.
        host.Step(2);
        reveal.Front = UnitValue.Absolute(1);
        host.Step(2);
        // Glyphs without width are not counted as letters. The last content has none at all, only
        // borders and empty cells.
        Assert.Equal(letters, text.ResultGlyphs.ToArray().Count(glyph => glyph.right > glyph.left));
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void A_table_keeps_its_indent_when_its_colour_changes()
    {
        var color = new ColorModifier();
        var text = host.Add(@"<c><in=10%>\begin{tabular}{l}a\end{tabular}</in></c>", 400, 300, 40);
        text.Styles.Add(Style.FromSource(new TabularParseRule(), tables));
        text.Styles.Add(Style.Tag(color, "c"));
        text.Styles.Add(Style.Tag(new IndentModifier(), "in"));
        host.Step();
        // The alignment and the colour change together below, so one frame must handle both
        // without losing the indent.
        var left = text.ResultGlyphs[0].left;
        (text.VerticalAlignment, color.Color) = (VerticalAlignment.Bottom, new(9, 99, 199));
        host.Step();
        Assert.Equal(left, text.ResultGlyphs[0].left);
        // Ten percent of the width of 400 is 40, and cell padding comes on top. Without this check
        // an indent missing from both frames would pass.
        Assert.True(left > 40);
    }

    [Fact]
    public void An_indented_table_stands_where_it_did_when_other_words_lean()
    {
        var text = host.Add(@"<in=20px>\begin{tabular}{l}a\end{tabular}</in>and <i>leaning</i>", 400, 300, 40);
        text.Styles.Add(Style.FromSource(new TabularParseRule(), tables));
        text.Styles.Add(Style.Tag(new IndentModifier(), "in"));
        host.Step();
        var left = text.ResultGlyphs[0].left;
        // The new style touches only words after the table, yet it makes the text be processed
        // again, and the indent must not be lost or applied twice.
        text.Styles.Add(Style.Tag(new ItalicModifier { Slant = 14 }, "i"));
        host.Step();
        Assert.Equal(left, text.ResultGlyphs[0].left);
    }

    [Fact]
    public void Dots_may_cut_into_a_table()
    {
        // The box of 100 by 60 is too small for the content, so the cut may fall among the cells.
        // Only that something remains and nothing is logged is checked.
        var text = host.Add(@"Tides: <dots>\begin{tabular}{ll}Monday & 6:12\end{tabular}</dots> more", 100, 60, 20);
        text.Styles.Add(Style.FromSource(new TabularParseRule(), tables));
        text.Styles.Add(Style.Tag(new EllipsisModifier(), "dots"));
        host.Step(2);
        Assert.NotEmpty(text.ResultGlyphs.ToArray());
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void Cells_stand_beside_each_other_and_follow_the_settings()
    {
        var text = Add(@"\begin{tabular}{ll}a&b\\c&d\end{tabular}");
        var lines = Lines(text);
        Assert.Equal(4, lines.Length);
        // The lines come as a, b, c, d: pairs next to each other share a baseline, and pairs two
        // apart share a left edge.
        Assert.Equal((lines[0].Y, lines[2].Y), (lines[1].Y, lines[3].Y));
        Assert.Equal((lines[0].X, lines[1].X), (lines[2].X, lines[3].X));
        // Cell padding is a multiple of the font size: 0.6 at size 40 puts the first letter at 24,
        // and 1 at size 20 puts it at 20.
        Assert.Equal(0.6f * 40, lines[0].X, 0.01f);

        tables.CellPadding = 0;
        host.Step();
        Assert.Equal(0, Lines(text)[0].X, 0.01f);
        text.FontSize = 20;
        tables.CellPadding = 1;
        host.Step();
        Assert.Equal(20, Lines(text)[0].X, 0.01f);
        // Once the markup is gone, the single line shows that no cell layout is left over from the
        // table.
        text.SetText("no table");
        host.Step();
        Assert.Single(Lines(text));
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void Captions_keep_their_distance_and_are_centred_on_one_line()
    {
        var text = Add(@"\begin{table}\caption{T}\begin{tabular}{l}a\end{tabular}\end{table}");
        var lines = Lines(text);
        // The text is 1000 wide, so a start beyond 300 tells a centred caption from one at the
        // left edge.
        Assert.True(lines[0].X > 300);
        var distance = lines[1].Y - lines[0].Y;
        tables.CaptionSpacing = 1;
        host.Step();
        lines = Lines(text);
        // At font size 40 a spacing of 1 widens the gap by 20, half the font size, over the
        // default.
        Assert.Equal(distance + 20, lines[1].Y - lines[0].Y, 0.1f);
        // In a box only 100 wide the caption starts at the left edge instead of the centre.
        text.Rect.SizeDelta = new(100, 600);
        host.Step();
        Assert.Equal(0, Lines(text)[0].X, 0.01f);
    }

    [Fact]
    public void Tables_of_many_texts_can_be_drawn_at_once()
    {
        var rows = string.Concat(Enumerable.Repeat(@"\hline a&b\\", 40));
        var texts = Enumerable.Range(0, 16).Select(_ => host.Add($@"\begin{{tabular}}{{|l|l|}}{rows}\end{{tabular}}")).ToArray();
        // Each text gets its own modifier, so the sixteen share no table settings or state through
        // it.
        foreach (var text in texts) text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        for (byte shade = 0; shade < 10; shade++)
        {
            foreach (var text in texts) text.Color = new Color32(shade, shade, shade);
            host.Step();
            // The contents are equal, so differing vertex counts would mean that one text's
            // borders were lost or mixed with another's. The changing colour makes them all be
            // drawn again in each round.
            Assert.Single(texts.Select(static text => text.CanvasRenderers.Single().Mesh.VertexCount).Distinct());
        }
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void What_a_table_leaves_out_is_told_once()
    {
        var text = Add(@"\begin{tabular}{l}a");
        host.Step();
        var warning = Assert.Single(host.Messages).Message;
        Assert.Equal(@"Glyphora rendered a LaTeX table around \begin{tabular} without \end{tabular}.", warning);
        // The new content has the same mistake, but the warning was already given for this text
        // and must not be repeated.
        text.SetText(@"\begin{tabular}{l}b");
        host.Step();
        Assert.Single(host.Messages);
    }
}
