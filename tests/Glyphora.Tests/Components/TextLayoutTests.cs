/*
 * Checks how a text is measured, wrapped, cut and sized, and how little work a change causes. The
 * tests add a text through TextHost, change it, run a frame with Step, and then read its buffers,
 * glyphs or rectangle. Changes to a text show in its glyphs after a step, whereas the measuring
 * methods answer at once, and several tests rely on that difference. At font size 40 a line takes
 * about 56 units, which explains many of the box sizes and ranges.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Halvane.Tests.Components;

/// <summary>
/// xUnit creates a new instance for each test case, so each one gets a host of its own and disposes
/// it afterwards.
/// </summary>
public sealed class TextLayoutTests : IDisposable
{
    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Only_what_a_change_needs_is_redone()
    {
        var text = host.Add("Hello");
        var marks = new List<GlyphoraDirty>();
        text.DirtyFlagsChanged += marks.Add;
        // Runs one change and joins the flags it reported with OR. The list is emptied first, so
        // marks of an earlier change do not leak into the result.
        GlyphoraDirty Take(Action change)
        {
            marks.Clear();
            change();
            return marks.Aggregate(GlyphoraDirty.None, (all, mark) => all | mark);
        }

        // 40.00001 is a different float from 40, yet it must count as the same size. The padding
        // of 0.000001 below is treated likewise.
        Assert.Equal(GlyphoraDirty.None, Take(() => text.FontSize = 40.00001f));
        Assert.Equal(GlyphoraDirty.None, Take(() => text.MinFontSize = 0));
        Assert.Equal(GlyphoraDirty.None, Take(() => text.Padding = new(0, 0, 1e-6f, 0)));
        // Only the alpha differs from white here, and that marks nothing; another colour, as in
        // the next line, needs the mesh again.
        Assert.Equal(GlyphoraDirty.None, Take(() => text.Color = Color.White.WithAlpha(0.5f)));
        Assert.Equal(GlyphoraDirty.Mesh, Take(() => text.Color = Color.Black));
        Assert.Equal(GlyphoraDirty.Mesh, Take(() => text.RenderMode = GlyphoraRenderMode.MSDF));
        Assert.Equal(GlyphoraDirty.Positions, Take(() => text.HorizontalAlignment = HorizontalAlignment.Center));
        Assert.Equal(GlyphoraDirty.Layout, Take(() => text.FontSize = -5));
        Assert.Equal(GlyphoraDirty.Text, Take(() => text.SetText("other")));
        Assert.Equal(GlyphoraDirty.Font, Take(() => text.Font = TextHost.Bold));
        // The sizes of -5 and 0 were both raised to 0.01, and the tiny padding was dropped rather
        // than stored.
        Assert.Equal((0.01f, 0.01f, Vector4.Zero), (text.FontSize, text.MinFontSize, text.Padding));
        Assert.Throws<ArgumentException>(() => text.SetDirty(GlyphoraDirty.Mesh, GlyphoraCommitChanges.None));
    }

    [Fact]
    public void A_layout_can_ask_for_widths_and_heights_without_changing_what_is_shown()
    {
        var text = host.Add("a lighthouse keeper", width: 1000);
        text.Padding = new(10, 1, 20, 2);
        // Both sizes include the padding, as do the content widths they are compared with below.
        var (line, word) = (text.MeasureText(), text.MeasureText(new() { text = "lighthouse" }));
        host.Step();
        var shown = text.ResultGlyphs.ToArray();

        Assert.Equal((line.X, word.X), (text.GetMaxContentWidth(), text.GetMinContentWidth()));
        Assert.Equal(line.Y, text.GetHeightForWidth(line.X), 0.01f);
        // At the width of its longest word the text breaks into "a", "lighthouse" and "keeper".
        // That is two lines more than before, each 1.4 times the font size: 2 * 1.4 * 40 = 112.
        Assert.Equal(line.Y + 2 * 1.4f * text.FontSize, text.GetHeightForWidth(word.X), 0.01f);
        host.Step();
        Assert.Equal(shown, text.ResultGlyphs.ToArray());

        text.WordWrap = false;
        // Without wrapping the line cannot be broken, so its least width is the whole line and no
        // longer the longest word.
        Assert.Equal(line.X, text.GetMinContentWidth());
    }

    [Fact]
    public void A_text_that_gets_the_width_it_was_measured_for_gets_its_height_too()
    {
        var text = host.Add("a lighthouse keeper", width: 1000);
        text.Node!.Add(new SizeFitter { Height = SizeFit.Preferred });
        host.Step();
        // Asked while the box is still 1000 wide. The answer must match exactly what the fitter
        // sets once the box really is 250 wide.
        var height = text.GetHeightForWidth(250);
        text.Rect.SizeDelta = text.Rect.SizeDelta with { X = 250 };
        host.Step();
        Assert.Equal(height, text.Rect.Rect.Height);
        // At about 56 units a line this means two or three lines, so the text did wrap.
        Assert.InRange(height, 100, 200);

        // Its layout decides on the height, whoever sets another one.
        text.Rect.SizeDelta = new(250, 0);
        host.Step();
        Assert.Equal(height, text.Rect.Rect.Height);
    }

    [Fact]
    public void A_text_that_stays_as_it_is_costs_a_frame_no_memory()
    {
        for (var i = 0; i < 10; i++) host.Add("Some text");
        // Drawing once and running ten more frames lets buffers and caches fill up before memory
        // is counted.
        host.Draw();
        host.Step(10);
        // Long enough for all that is looked after now and then.
        Assert.Equal(0, TakenMemory.By(() => host.Step(400)));
    }

    [Fact]
    public void Layouts_know_the_size_of_a_new_text_in_the_same_frame()
    {
        // The box is far too low on purpose: the fitter has to replace the height of 10 within the
        // single step that also lays out the text for the first time.
        var text = host.Add("A line that is much too long for its box", width: 300, height: 10);
        text.Node.Add(new SizeFitter { Height = SizeFit.Preferred });
        host.Step();
        var lines = text.Buffers!.lines.count;
        Assert.InRange(lines, 3, 4);
        Assert.Equal(text.PreferredHeight, text.Rect.Height);

        text.SetText("Short");
        host.Step();
        // The height has to shrink as well, again after one step, so a height kept from the longer
        // text would fail here.
        Assert.Equal((1, text.PreferredHeight), (text.Buffers.lines.count, text.Rect.Height));
    }

    [Fact]
    public void Measuring_leaves_the_text_as_it_is()
    {
        var text = host.Add("Hello world", width: 1000);
        host.Step();
        var glyphs = text.ResultGlyphs.ToArray();
        var own = text.MeasureText();
        var wide = text.MeasureText(new() { text = "Hello world, hello world" });
        var large = text.MeasureText(new() { fontSize = 80 });
        var narrow = text.MeasureText(new() { maxWidth = own.X * 0.7f, padding = new(10, 20, 30, 40) });
        // The longer text holds the first one twice plus a comma and a space, so it is more than
        // twice as wide, but it still takes one line.
        Assert.True(wide.X > 2 * own.X && wide.Y == own.Y);
        Assert.InRange(large.X, 2 * own.X - 2, 2 * own.X + 2);
        // 70 percent of the width forces a second line. Of the padding, the second and fourth
        // values count for the height: 20 + 40 = 60.
        Assert.InRange(narrow.Y, 2 * own.Y + 60, 2 * own.Y + 64);
        // An empty text measures as its padding alone: 1 + 2 = 3 across and 3 + 4 = 7 down.
        Assert.Equal(new Vector2(3, 7), text.MeasureText(new() { text = "", padding = new(1, 3, 2, 4) }));
        Assert.Equal(glyphs, text.ResultGlyphs.ToArray());
        // Measuring with other settings must leave no mark behind, or the next frame would redo
        // the text.
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
        host.Step();
        Assert.Equal("Hello world", text.GetRangeText(new(0, text.CodepointCount)));
    }

    [Fact]
    public void A_text_on_no_node_measures_others_whatever_their_markup_does()
    {
        // Reflection finds the modifiers, so a new public one with a parameterless constructor is
        // tested without being listed here.
        var modifiers = typeof(BaseModifier).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(BaseModifier)) && type.IsPublic && !type.IsAbstract);
        foreach (var type in modifiers.Where(type => type.GetConstructor([]) is not null))
        {
            var ruler = new Glyphora { Font = TextHost.Regular };
            ruler.Styles.Add(Style.Tag((BaseModifier)Activator.CreateInstance(type)!, "x"));
            // The empty messages in between make the same modifier go from markup to none and back
            // again.
            foreach (var message in new[] { "See <x=1>a</x>", "", "<x=50%>b</x>", "" })
            {
                ruler.Text = message;
                // Some complain that they have no font of their own, or the like.
                Assert.DoesNotContain("node", Record.Exception(() => ruler.MeasureText())?.Message ?? "");
            }
        }
    }

    [Fact]
    public void Measuring_counts_what_was_cut_and_what_has_changed_since_the_last_frame()
    {
        var (text, heights) = (host.Add("Hello world\nHi", width: 120), new LineHeightModifier { HeightValue = UnitValue.Absolute(50) });
        text.WordWrap = false;
        // Taken before the ellipsis is added, so it is the width of the uncut text. The box of 120
        // cuts the first line later.
        var whole = text.MeasureText();
        text.Styles.Add(Style.WholeText(new EllipsisModifier()));
        text.Styles.Add(Style.WholeText(heights));
        host.Step();
        var height = text.MeasureText().Y;
        Assert.Equal(new(whole.X, height), text.MeasureText());
        heights.HeightValue = UnitValue.Absolute(70);
        // No step has run since the value changed, so measuring has to notice it by itself. The
        // two lines have one advance between them, hence 20 more and not 40.
        Assert.Equal(height + 20, text.MeasureText().Y, 0.01f);
    }

    [Fact]
    public void A_text_that_is_cut_as_its_view_becomes_smaller_keeps_the_rest_hidden()
    {
        var text = host.Add("Hello\nworld", height: 120);
        text.Styles.Add(Style.WholeText(new EllipsisModifier()));
        text.VerticalAlignment = VerticalAlignment.Bottom;
        text.VisibleWindow = text.Rect.Rect;
        host.Step();
        // 60 units hold one line of about 56. The window is a copied rectangle and does not follow
        // the box, so it is set again.
        text.Rect.SizeDelta = new(400, 60);
        text.VisibleWindow = text.Rect.Rect;
        host.Step();
        // Clusters 0 to 4 are "Hello". The glyphs of "world" may still be in the result, but they
        // have to be marked as hidden.
        Assert.Equal([0, 1, 2, 3, 4], text.ResultGlyphs.ToArray().Select(glyph => glyph.cluster).Where(cluster => !text.Buffers!.IsHidden(cluster)));
    }

    [Fact]
    public void A_text_that_is_larger_than_its_view_begins_at_the_top_until_the_view_is_gone()
    {
        var text = host.Add("1\n2\n3\n4", height: 300);
        text.VerticalAlignment = VerticalAlignment.Bottom;
        var bottom = FirstLine();
        // Four lines need about 224 units. They fit the box of 300 but not this window of 150, and
        // so the bottom alignment gives way.
        text.VisibleWindow = new(-200, 0, 400, 150);
        Assert.True(FirstLine() < bottom);
        text.VisibleWindow = null;
        Assert.Equal(bottom, FirstLine());

        // Runs a frame first, so that a window set just before counts. Glyph positions grow
        // downwards, so a smaller result is nearer to the top.
        float FirstLine()
        {
            host.Step();
            return text.ResultGlyphs[0].y;
        }
    }

    [Fact]
    public void Measuring_another_text_leaves_what_was_done_to_the_ranges_of_this_one()
    {
        var (text, color) = (host.Add("<c>Hello</c> world"), new ColorModifier());
        text.Styles.Add(Style.Tag(color, "c"));
        host.Step();
        var ranges = new List<ModifierRange>();
        color.GetRanges(ranges);
        // Two claims on the same colour: one for the first range alone, and one for the whole
        // modifier with priority 1.
        var (share, all) = (ranges[0].Own(ColorModifier.Param.Color), color.Own(ColorModifier.Param.Color, priority: 1));
        share.Value = new(1, 2, 3);
        all.SetValue(0, new(4, 5, 6));
        // Here the tag stands at another place than in the shown text. If measuring stored these
        // ranges as the text's own, the claims above would be lost.
        text.MeasureText(new() { text = "Hello, <c>hello</c>" });
        host.Step();
        Assert.True(share.IsAlive);
        // The claim with priority 1 wins over the one made for the range, and it still does after
        // measuring and another frame.
        Assert.Equal(new(4, 5, 6), ranges[0].Resolve(ColorModifier.Param.Color));
    }

    [Theory, InlineData(""), InlineData("own")]
    public void Another_text_that_is_measured_first_is_not_taken_for_this_one(string own)
    {
        var text = host.Add(own);
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        // Measures before the text has had its first frame, when there is no earlier result of its
        // own that could be kept.
        text.MeasureText(new() { text = "<b>another</b> one" });
        // The text's own characters are known at once, but the codepoint count stays 0 until a
        // frame has processed them.
        Assert.Equal((own, 0), (text.CleanText.ToString(), text.CodepointCount));
        host.Step();
        Assert.Equal((own, own.Length), (text.CleanText.ToString(), text.CodepointCount));
    }

    [Fact]
    public void Auto_size_fits_the_box_and_cuts_no_word()
    {
        var text = host.Add("Extraordinary words", width: 400, height: 300, size: 40);
        (text.AutoSize, text.MinFontSize, text.MaxFontSize) = (true, 10, 200);
        host.Step();
        // Two lines, as large as the longer word allows.
        Assert.Equal(2, text.Buffers!.lines.count);
        var whole = text.CurrentFontSize;
        // The box has height to spare, so the width is the limit: the longer word nearly fills the
        // 400 units.
        Assert.InRange(text.ResultSize.X, 390, 400);

        text.Rect.SizeDelta = new(400, 100);
        host.Step();
        Assert.InRange(text.CurrentFontSize, 10, whole - 1);
        // Two lines in 100 units would allow a size of about 100 / 2.8 = 35 at most. The width
        // still exceeds 390, so the text now fills the box as one line.
        Assert.True(text.ResultSize is { X: > 390 and <= 400, Y: <= 100 });

        text.Rect.SizeDelta = new(400, 300);
        host.Step();
        // Back in the first box the size is the same again, so it does not depend on the size
        // found before.
        Assert.Equal(whole, text.CurrentFontSize, 3);
        text.Rect.SizeDelta = new(1, 1);
        host.Step();
        // Nothing fits into a box of 1 by 1, so the search ends at MinFontSize and goes no lower.
        Assert.Equal(10, text.CurrentFontSize);
    }

    [Fact]
    public void Letters_move_together_before_they_get_smaller()
    {
        var text = host.Add("One line of text", width: 1000, height: 60);
        text.WordWrap = false;
        // Measured at size 40 before auto size is on; the widths asked for below are shares of
        // this one.
        var width = text.MeasureText().X;
        (text.AutoSize, text.MaxFontSize) = (true, 40);
        // The steps are used in the order they are added: spacing gives way first, the shape of
        // the glyphs second, and the font size last.
        text.FitSteps.Add(new TrackingFitStep { MaxCompression = 0.05f });
        text.FitSteps.Add(new GlyphScaleFitStep { MaxCompression = 10 });

        float SizeIn(float room)
        {
            text.Rect.SizeDelta = new(room, 60);
            host.Step();
            return text.CurrentFontSize;
        }

        Assert.Equal((40, FitBudgets.Identity), (SizeIn(width + 2), text.TextProcessor!.AppliedFit));
        // 3 percent is little enough for tighter spacing alone, so the glyph scale stays at
        // exactly 1.
        Assert.Equal(40, SizeIn(width * 0.97f));
        Assert.Equal(1, text.TextProcessor!.AppliedFit.glyphScale);
        Assert.InRange(text.TextProcessor.AppliedFit.trackingEm, -0.049f, -0.001f);
        // 15 percent is more than 0.05 em for each letter can give. The glyphs become narrower
        // too, but the size remains 40.
        Assert.Equal(40, SizeIn(width * 0.85f));
        Assert.InRange(text.TextProcessor.AppliedFit.glyphScale, 0.9f, 0.999f);
        // At 40 percent of the width both steps are used up, and the font size has to fall.
        Assert.InRange(SizeIn(width * 0.4f), 10, 30);
    }

    [Fact]
    public void A_line_that_ends_at_a_soft_hyphen_shows_one_that_fits()
    {
        var text = host.Add("schiff\u00ADfahrts\u00ADgesellschaft", width: 1000, height: 200);
        host.Step();
        // Soft hyphens inside an unbroken line stay invisible and add no glyph.
        Assert.Equal(0, text.Buffers!.virtualPositionedGlyphs.count);
        var whole = text.Buffers.lines[0].width;
        text.Rect.SizeDelta = new(whole * 0.7f, 200);
        host.Step();
        var hyphen = Assert.Single(text.Buffers.virtualPositionedGlyphs.Span.ToArray());
        // The hyphen may come from another font than the text, so its glyph is looked up in the
        // font that it names itself.
        Assert.Equal(('-', 2), (text.FontProvider!.GetFont(hyphen.fontId)!.GetGlyphIndexForUnicode('-') == hyphen.glyphId ? '-' : '?', text.Buffers.lines.count));
        // The hyphen has to count when the line is broken; otherwise it would stick out beyond the
        // box.
        Assert.InRange(hyphen.right, 0, whole * 0.7f);
    }

    [Theory]
    [InlineData("<big>Hg</big>\nx", true, false)]
    [InlineData("x\n<big>Hg</big>", false, true)]
    public void Large_letters_at_the_edges_of_a_text_have_room(string markup, bool above, bool below)
    {
        // The data says "big" to be readable, but the tag in use is "b", to which the style below
        // gives 200 percent.
        var text = host.Add(markup.Replace("big>", "b>"), width: 1000, height: 400);
        host.Step();
        // No style answers the tag yet, so this is the height with letters of plain size.
        var normal = text.PreferredHeight;
        text.Styles.Add(Style.Tag(new SizeModifier { Size = UnitValue.Percent(200) }, "b"));
        host.Step();
        var (first, last) = (text.Buffers!.lines[0], text.Buffers.lines[1]);
        // Only the outer edge beside the large letters gets extra room: above the first line or
        // below the last one.
        Assert.Equal((above, below), (first.overReserve > 0, last.underReserve > 0));
        Assert.True(text.PreferredHeight > normal);
    }
}
