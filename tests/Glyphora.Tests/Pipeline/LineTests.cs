/*
 * Checks where laid out text breaks into lines, where tabs end, when lines are broken anew and
 * which widths the text reports. Each test sets a width or a setting on one LaidText, calls Lay
 * for a source or LayAgain for the same one, and then reads the lines, the buffers or the
 * processor. Listeners to Shaped and LinesBroken run inside those calls, so they must be
 * subscribed before the call they are to change or count. xUnit makes a new instance for each
 * case, so no width or listener carries over.
 */
namespace Halvane.Tests;

public sealed class LineTests : IDisposable
{
    readonly LaidText text = new();

    public void Dispose() => text.Dispose();

    /// <summary>
    /// A bar marks where one line ends and the next begins, and nothing is dropped: spaces, line
    /// ends and soft hyphens stay in the line they close. A line end as the last character opens
    /// one more, empty line, so "one\ntwo\n" expects a bar at its end. A carriage return with its
    /// line feed counts as one break, and a letter stays with its combining accent even where a
    /// word is cut for want of room.
    /// </summary>
    [Theory]
    [InlineData("", 500, "")]
    [InlineData("one two three", 32767, "one two three")]
    [InlineData("one two three", 450, "one two |three")]
    [InlineData("one two   three", 400, "one two   |three")] // spaces hang over the end
    [InlineData("one two \nthree", 380, "one two \n|three")]
    [InlineData("one two \u200Bthree", 380, "one two \u200B|three")]
    [InlineData("one two \u00AD", 380, "one two \u00AD")]
    [InlineData("\u200Bunbreakable", 290, "\u200Bunbre|akabl|e")]
    [InlineData("one \r\ntwo \u2028", 180, "one \r\n|two \u2028|")]
    [InlineData("one\ntwo\n", 500, "one\n|two\n|")]
    [InlineData("one\r\n\r\ntwo", 500, "one\r\n|\r\n|two")]
    [InlineData("one\u2029two\vthree", 500, "one\u2029|two\v|three")]
    [InlineData("a well-known fact", 400, "a well-|known |fact")]
    [InlineData("no\u00A0break here", 370, "no\u00A0brea|k here")]
    [InlineData("soft\u00ADware", 280, "soft\u00AD|ware")]
    [InlineData("unbreakable", 290, "unbre|akabl|e")]
    [InlineData("one\u200Btwo", 250, "one\u200B|two")]
    [InlineData("(one) \u201Ctwo\u201D, three!", 400, "(one) |\u201Ctwo\u201D, |three!")]
    [InlineData("e\u0301e\u0301e\u0301e\u0301", 120, "e\u0301e\u0301|e\u0301e\u0301")]
    public void Lines_end_where_they_may(string source, float width, string expected)
    {
        text.Width = width;
        Assert.Equal(expected, string.Join('|', text.Lay(source).Lines));
    }

    /// <summary>
    /// Expected are the ends of the tabs in whole stops, in reading order. Seven i are 175 wide and
    /// their tab ends at stop 1; eight are 200 wide, and theirs goes on to stop 2.
    /// </summary>
    [Theory]
    [InlineData("a\tb\nlong one\tb\n\tin", "1 3 1")]
    [InlineData("\t\ta\t", "1 2 3")]
    [InlineData("iiiiiii\tb", "1")]
    [InlineData("iiiiiiii\tb", "2")] // the first stop is too close
    [InlineData("\u05D0\t\u05D1\tb", "1 2")]
    public void Tabs_reach_to_stops_that_all_lines_share(string source, string expected)
    {
        // Letters may be widened before.
        text.processor.Shaped.Subscribe(() =>
        {
            // Gives known widths whatever the font has: 25 for an i and 55 for anything else, so
            // that "long one" takes 8 * 55 = 440 before its tab.
            foreach (ref var glyph in text.buffers.shapedGlyphs.Span) glyph.advanceX = text.buffers.codepoints[glyph.cluster] == 'i' ? 25 : 55;
        });
        text.Lay(source);
        // In a line read from the right the distance runs from its right edge to the left side of
        // the tab. In other lines the right side of the tab is the distance itself.
        var stops = new List<float>();
        for (var line = 0; line < text.buffers.lines.count; line++)
            foreach (var tab in text.GlyphsOf(line).Where(glyph => text.buffers.codepoints[glyph.cluster] == '\t').OrderBy(static glyph => glyph.cluster))
                stops.Add(text.buffers.lines[line].IsRtl ? text.GlyphsOf(line)[^1].right - tab.left : tab.right);
        // One stop is eight tab widths of the font, scaled from font units to the laid out size. A
        // tab that ends off a stop would show as a fraction in the joined string.
        var stop = 8 * text.provider.PrimaryFont!.FaceInfo.tabWidth * LaidText.Size / text.provider.PrimaryFont.FaceInfo.unitsPerEm;
        Assert.Equal(expected, string.Join(' ', stops.Select(end => MathF.Round(end / stop, 3))));
    }

    [Fact]
    public void Lines_are_broken_again_only_for_another_width_size_or_wrapping()
    {
        // The count goes up only when breaking really runs: the repeated call and a width larger
        // by 0.0009 leave it at 1, while 452 raises it to 2 and the smaller font size to 3.
        var breaks = 0;
        text.processor.LinesBroken.Subscribe(() => breaks++);
        text.Width = 450;
        text.Lay("one two three").LayAgain();
        text.Width = 450.0009f;
        text.LayAgain();
        Assert.Equal(1, breaks);

        text.Width = 452;
        text.LayAgain();
        text.settings.fontSize = 50; // the text stays shaped at its size and is only laid out smaller
        text.LayAgain();
        Assert.Equal((3, 1), (breaks, text.Lines.Length));
        // Without wrapping a width of 10 still leaves one line. Both changes come before a single
        // LayAgain, so they cost one break together.
        text.settings.enableWordWrap = false;
        text.Width = 10;
        text.LayAgain();
        Assert.Equal((4, 1), (breaks, text.Lines.Length));
    }

    [Fact]
    public void Lines_of_a_width_at_which_a_listener_failed_are_not_taken_for_those_before()
    {
        text.Width = 450;
        text.Lay("one two three");
        // Subscribed after the first Lay, so it fails only at 200, when the lines of that width
        // are already in the buffers. Going back to 450 must therefore break again, or those
        // narrow lines would be returned.
        text.processor.LinesBroken.Subscribe(() => { if (text.Width < 450) throw new InvalidOperationException(); });
        text.Width = 200;
        Assert.Throws<InvalidOperationException>(text.LayAgain);
        text.Width = 450;
        Assert.Equal(["one two ", "three"], text.LayAgain().Lines);
    }

    [Fact]
    public void Text_hidden_in_answer_to_the_lines_takes_no_room()
    {
        text.Width = 450;
        var heard = new List<(int Lines, bool MayHide)>();
        text.processor.LinesBroken.Subscribe(() =>
        {
            heard.Add((text.buffers.lines.count, text.processor.IsCollectingHiddenLayout));
            // Cuts the text after its second word, together with the line ending in what is cut.
            text.buffers.PrepareHiddenClusters()[7..].Fill(HiddenClusterBits.Ellipsis);
            text.processor.RebreakHidden(HiddenClusterBits.Ellipsis);
        });
        text.Lay("one two three\nfour");

        // Cluster 7 is the space after "two" and 13 the line end, so hiding from 7 on leaves one
        // line of 7 clusters. The listener hears 3 lines, then 1; what it asks for the second time
        // brings no third call. The mandatory break before cluster 14 stays recorded, though no
        // line ends there now.
        Assert.Equal([(3, true), (1, false)], heard);
        Assert.Equal(7, text.ClustersOf(0).Length);
        Assert.Equal(LineBreakType.Mandatory, text.buffers.breakOpportunities[14]);
        Assert.Equal(text.GlyphsOf(0)[^1].right, text.processor.GetUnwrappedWidth(), 0.01f);
    }

    [Fact]
    public void A_text_tells_its_widths_before_it_has_lines()
    {
        // Single words are measured in a second text, so the first keeps its source and its width
        // of 100, which must not enter into the results. The preferred width is that of the widest
        // line, rounded up, the unbreakable one that of the widest word, and spaces alone count as
        // 0.
        using var words = new LaidText();
        float WidthOf(string word) => words.Lay(word).processor.ResultWidth;
        text.Width = 100;
        text.Lay("wide word\nx  ");
        Assert.Equal(MathF.Ceiling(WidthOf("wide word")), text.processor.GetPreferredWidth(LaidText.Size));
        Assert.Equal(Math.Max(WidthOf("wide"), WidthOf("word")), text.processor.UnbreakableWidth(LaidText.Size), 0.01f);
        Assert.Equal(0, text.Lay("   ").processor.GetUnwrappedWidth());
    }
}
