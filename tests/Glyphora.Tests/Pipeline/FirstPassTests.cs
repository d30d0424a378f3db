/*
 * Checks what the first pass makes of a string before lines are broken: codepoints, paragraphs,
 * analysis results, font runs and shaped glyphs. The tests share one LaidText field, which xUnit
 * creates anew for each test case, while within a test its processor carries results from one text
 * to the next. The tests of reuse depend on that and compare it, through ResultOf, with a LaidText
 * that has seen nothing before.
 */
namespace Halvane.Tests;

public sealed class FirstPassTests : IDisposable
{
    const string Shalom = "\u05E9\u05DC\u05D5\u05DD";

    readonly LaidText text = new();

    public void Dispose() => text.Dispose();

    /// <summary>
    /// Each paragraph is written as start+count, and a break belongs to the paragraph it ends: \r\n
    /// counts as one break, so "a\r\nb" gives 0+3 and 3+1. A break at the very end opens no further
    /// paragraph.
    /// </summary>
    [Theory]
    [InlineData("a\r\nb", "0+3 3+1")]
    [InlineData("a\n", "0+2")]
    [InlineData("\u2029\u2029\u2029", "0+1 1+1 2+1")]
    public void Text_is_split_into_paragraphs(string source, string expected) =>
        Assert.Equal(expected, string.Join(' ', text.Lay(source).buffers.paragraphs.Span.ToArray().Select(paragraph => $"{paragraph.cpStart}+{paragraph.cpCount}")));

    /// <summary>
    /// The six UTF-16 units give five codepoints: the pair becomes 0x1F600, while the second low
    /// half and the high half at the end each become 0xFFFD.
    /// </summary>
    [Fact]
    public void Surrogates_without_their_other_half_are_replaced() =>
        Assert.Equal(['x', 0x1F600, 0xFFFD, 'y', 0xFFFD], text.Lay("x\uD83D\uDE00\uDE00y\uD83D").buffers.codepoints.Span.ToArray());

    [Theory]
    [InlineData($"{Shalom} a\nb", TextDirection.Auto, TextDirection.RightToLeft)]
    [InlineData($"a {Shalom}", TextDirection.Auto, TextDirection.LeftToRight)]
    [InlineData("a", TextDirection.RightToLeft, TextDirection.RightToLeft)]
    [InlineData("", TextDirection.RightToLeft, TextDirection.RightToLeft)]
    [InlineData("", TextDirection.Auto, TextDirection.LeftToRight)]
    public void The_first_paragraph_gives_the_text_its_direction(string source, TextDirection asked, TextDirection expected)
    {
        // The direction comes in through the callback, which gets the settings by reference, while
        // text.settings keeps saying Auto.
        text.processor.ConfigureSettings.Subscribe((ref TextProcessSettings settings) => settings.baseDirection = asked);
        Assert.Equal(expected, text.Lay(source).buffers.baseDirection);
    }

    /// <summary>Everything that the first pass found out.</summary>
    static object[] ResultOf(LaidText text) =>
    [
        .. text.buffers.bidiLevels.Span.ToArray(), .. text.buffers.scripts.Span.ToArray(), .. text.buffers.breakOpportunities.Span.ToArray(),
        .. text.buffers.graphemeBreaks.Span.ToArray(), .. text.buffers.wordBoundaries.Span.ToArray(), .. text.buffers.shapedRuns.Span.ToArray(),
        .. text.buffers.shapedGlyphs.Span.ToArray(), .. text.buffers.cpWidths.Span.ToArray(),
    ];

    [Fact]
    public void What_is_reused_of_the_last_text_equals_what_is_made_anew()
    {
        // The order matters, since each text meets the results of the one before it: the same
        // again, paragraphs moved and repeated, one changed, none at all, and a last one that
        // loses its full stop.
        string[] texts =
        [
            $"First.\nSecond {Shalom} 12.\nThird office.", $"First.\nSecond {Shalom} 12.\nThird office.", "Third office.\nFirst.\nFirst.\nFirst.\n",
            $"First!\nThird office.\nSecond {Shalom} 12.", "", "First.\nFirst.", "First.\nFirst",
        ];
        foreach (var source in texts)
        {
            using var fresh = new LaidText();
            Assert.Equal(ResultOf(fresh.Lay(source)), ResultOf(text.Lay(source)));
        }
    }

    [Fact]
    public void Only_new_paragraphs_make_work_and_it_may_be_done_on_any_thread()
    {
        (int, int) Pass(string source)
        {
            text.processor.InvalidateFirstPassData();
            Assert.True(text.processor.BeginFirstPassA(source, text.settings));
            var analyses = text.processor.PendingAnalysisJobCount;
            // Jobs of one stage may run side by side, but the next stage must wait for them all;
            // Parallel.For returns only when they are done.
            Parallel.For(0, analyses, text.processor.RunAnalysisJob);
            text.processor.BeginFirstPassB();
            var shapes = text.processor.PendingShapeJobCount;
            Parallel.For(0, shapes, text.processor.RunShapeJob);
            text.processor.FinishFirstPass();
            // A finished pass holds until it is invalidated, even when another string is handed
            // in.
            Assert.False(text.processor.BeginFirstPassA("other", text.settings));
            return (analyses, shapes);
        }
        // The number makes each line different, so none of the 40 paragraphs can borrow from
        // another.
        var lines = string.Join('\n', Enumerable.Range(0, 40).Select(i => $"Line {i} of {Shalom}, \u0394\u03B5\u03BB\u03C4\u03B1."));
        Assert.Equal((40, 40), Pass(lines));
        using var alone = new LaidText();
        Assert.Equal(ResultOf(alone.Lay(lines)), ResultOf(text));
        Assert.Equal((0, 0), Pass(lines));
        Assert.Equal((1, 1), Pass(lines.Replace("Line 7 ", "Line seven ")));
        text.settings.fontSize = 50;
        // Going back from "seven" to "7" changes one paragraph and so needs one analysis, but the
        // new font size makes all 40 be shaped again.
        Assert.Equal((1, 40), Pass(lines));
    }

    /// <summary>Gives a part of the text a value, as a modifier does.</summary>
    void Style<T>(string key, int start, int length, T value)
    {
        PooledArrayAttribute<T>? attribute = null;
        text.buffers.PrepareAttribute(ref attribute, key);
        // The range is filled each time Parsed is raised, so a style stays in force for every
        // later Lay of the same test, and styles add up.
        text.processor.Parsed.Subscribe(() => attribute!.FillRange(new(start, length), value));
    }

    [Fact]
    public void Styles_end_ligatures_only_where_they_need_another_font()
    {
        int[] ClustersOf(string source) => [.. text.Lay(source).buffers.shapedGlyphs.Span.ToArray().Select(glyph => glyph.cluster)];
        // The glyph at cluster 1 is a ligature that covers "ffi", so clusters 2 and 3 are missing.
        Assert.Equal([0, 1, 4, 5], ClustersOf("office"));
        // The bold range begins at the "i", inside the ligature. Faked weight is drawn with the
        // same font, so the ligature stays whole; only turning off liga below splits it.
        Style(AttributeKeys.Bold, 3, 3, FontStyleEncoding.EncodeCssWeight(700, FontStyleEncoding.BoldModeFake));
        Assert.Equal([0, 1, 4, 5], ClustersOf("office"));
        Assert.Equal((byte)FontStyleRealization.SyntheticWeight, text.buffers.fontStyleRealizations[3]);
        Style(AttributeKeys.FontFeature, 0, 6, FontFeatureRegistry.Register("liga=0"));
        Assert.Equal([0, 1, 2, 3, 4, 5], ClustersOf("office"));
    }

    [Fact]
    public void Texts_in_different_fonts_may_take_turns()
    {
        using var bold = new GlyphoraFontProvider(GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Bold)), null);
        // The text stays the same and each font comes up twice, so glyphs kept from the turn
        // before would show a wrong font id.
        foreach (var provider in new[] { text.provider, bold, text.provider, bold })
        {
            text.processor.SetFontProvider(provider);
            Assert.Equal([provider.PrimaryFontId], text.Lay("One text").buffers.shapedRuns.Span.ToArray().Select(run => run.fontId).Distinct());
        }
    }

    [Fact]
    public void A_space_goes_with_the_letter_before_it_not_with_the_accent_from_another_font()
    {
        // The switch is static, so it must be put back even when an assertion fails. With it on,
        // only the two fonts made here can supply glyphs.
        SystemFont.Disabled = true;
        try
        {
            // Both fonts have a space, so either could take the one at index 2; it has to begin a
            // run in the font of the letters.
            GlyphoraFont letters = TestFonts.With(' ', 'a'), accents = TestFonts.With(' ', 0x301);
            var stack = new GlyphoraFontStack();
            stack.Enable();
            stack.Families.Add(new("Accents", accents));
            using var provider = new GlyphoraFontProvider(letters, stack);
            text.processor.SetFontProvider(provider);
            int letter = GlyphoraFontProvider.GetFontId(letters), accent = GlyphoraFontProvider.GetFontId(accents);
            Assert.Equal(
                [(0, letter), (1, accent), (2, letter)],
                text.Lay("a\u0301 a").buffers.shapedRuns.Span.ToArray().Select(run => (run.range.start, run.fontId)));
        }
        finally
        {
            SystemFont.Disabled = false;
        }
    }

    [Fact]
    public void A_failed_pass_leaves_nothing_behind()
    {
        var fails = true;
        text.processor.Analyzed.Subscribe(() => { if (fails) throw new InvalidOperationException(); });
        text.processor.InvalidateFirstPassData();
        Assert.Throws<InvalidOperationException>(() => text.processor.EnsureFirstPass("one\ntwo", text.settings));
        // After a throw in the middle of a pass, the processor is told to drop what it had begun
        // before it is used again.
        text.processor.AbortFirstPass();
        fails = false;
        Assert.Equal(["one\n", "two"], text.Lay("one\ntwo").Lines);
    }

    [Fact]
    public void A_million_characters_are_a_text_too()
    {
        text.Width = 4000;
        text.Lay(string.Concat(Enumerable.Repeat("The quick brown fox jumps over the lazy dog.\n", 22_300)));
        // Each sentence with its break has 45 characters, and 22,300 × 45 = 1,003,500. The last
        // break opens one more, empty line, hence 22,301 lines.
        Assert.Equal(1_003_500, text.buffers.codepoints.count);
        Assert.Equal(22_301, text.buffers.lines.count);
    }
}
