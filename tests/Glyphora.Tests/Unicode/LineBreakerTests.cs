/*
 * Checks where LineBreaker ends lines, on text that is shaped without a font. Shape turns a string
 * into code points, bidi runs, glyphs and break opportunities; a test may then change the widths,
 * hidden marks or segments of the Text before Input hands them to the breaker. Break puts the
 * lines back into one string with | between them. Since a glyph advances by 1, a width in these
 * tests is a number of characters.
 */
namespace Halvane.Tests.Unicode;

/// <summary>Every character is one wide, and each bidi level makes a run.</summary>
public sealed class LineBreakerTests
{
    sealed class Text
    {
        public int[] CodePoints = [];
        public float[] Widths = [];
        public LineBreakType[] Breaks = [];
        public Paragraph[] Paragraphs = [];
        public ShapedRun[] Runs = [];
        public ShapedGlyph[] Glyphs = [];
        public byte[] Hidden = [];
        public TextRange[] Segments = [];

        /// <summary>
        /// Built anew at each read, so changes that a test makes to the arrays after Shape still
        /// reach the breaker. HiddenMask is 1 only when Hidden has entries.
        /// </summary>
        public LineBreakInput Input => new()
        {
            GraphemeBreaks = new GraphemeBreaker(UnicodeData.Provider).GetBreakOpportunities(CodePoints),
            CodePoints = CodePoints, Widths = Widths, BreakTypes = Breaks, Runs = Runs, Glyphs = Glyphs, Paragraphs = Paragraphs,
            HiddenClusters = Hidden, HiddenMask = (byte)(Hidden.Length > 0 ? 1 : 0), SegmentBreaks = Segments,
        };
    }

    static Text Shape(string content)
    {
        // Runes make a surrogate pair one entry, so the indexes in this class count code points,
        // not chars.
        int[] codePoints = [.. content.EnumerateRunes().Select(rune => rune.Value)];
        var bidi = new BidiEngine().Process(codePoints, BidiParagraphDirection.LeftToRight);
        var runs = new List<ShapedRun>();
        var glyphs = new List<ShapedGlyph>();
        // The loop has no step of its own: the inner while moves i on by at least one, as the
        // level at start equals itself. Levels 0 0 0 1 1 give the runs 0 to 2 and 3 to 4.
        for (var i = 0; i < codePoints.Length;)
        {
            var start = i;
            while (i < codePoints.Length && bidi.levels[i] == bidi.levels[start]) i++;
            var isRtl = (bidi.levels[start] & 1) != 0;
            var clusters = Enumerable.Range(start, i - start);
            runs.Add(new()
            {
                range = new(start, i - start), glyphStart = start, glyphCount = i - start, width = i - start,
                direction = isRtl ? TextDirection.RightToLeft : TextDirection.LeftToRight, bidiLevel = bidi.levels[start],
            });
            // Glyphs lie in the order in which they are seen, so a right-to-left run over clusters
            // 3 and 4 stores 4, then 3. With one glyph for each code point, a run's glyphs still
            // fill the same index range as its characters, which lets glyphStart equal start.
            glyphs.AddRange((isRtl ? clusters.Reverse() : clusters).Select(cluster => new ShapedGlyph { cluster = cluster, advanceX = 1 }));
        }
        return new()
        {
            CodePoints = codePoints,
            Widths = [.. codePoints.Select(_ => 1f)],
            Breaks = new LineBreakAlgorithm().GetBreakOpportunities(codePoints),
            Runs = [.. runs],
            Glyphs = [.. glyphs],
            Paragraphs = [.. bidi.ParagraphsSpan.ToArray().Select(p => new Paragraph { cpStart = p.startIndex, cpCount = p.Length, baseLevel = p.baseLevel })],
        };
    }

    /// <summary>The characters of each line in the order in which they are seen.</summary>
    static string Break(Text text, float width)
    {
        TextLine[] lines = [];
        ShapedRun[] runs = [];
        // The breaker hands back its own arrays through ref. Lines count only up to lineCount, and
        // a line finds its runs through runStart and runCount.
        LineBreaker.BreakLines(text.Input, width, ref lines, out var lineCount, ref runs, out _, out _);
        return string.Join('|', lines.Take(lineCount).Select(line => string.Concat(runs.AsSpan(line.runStart, line.runCount).ToArray()
            .SelectMany(run => text.Glyphs.AsSpan(run.glyphStart, run.glyphCount).ToArray())
            .Select(glyph => char.ConvertFromUtf32(text.CodePoints[glyph.cluster]).Replace('\n', '¶')))));
    }

    /// <summary>
    /// Spaces at a line's end do not count: "abcd   " fits in 5. A word that is too long is cut, so
    /// "abcdefg h" at 3 gives abc, def and "g h". At 0.5 a line still takes one whole cluster, and
    /// the three code points of स्त stay together at width 2. A line feed at the end of the text
    /// opens one more, empty line.
    /// </summary>
    [Theory]
    [InlineData("abcd efgh", 4, "abcd |efgh")]
    [InlineData("abcd   efgh", 5, "abcd   |efgh")]
    [InlineData("abcdefg h", 3, "abc|def|g h")]
    [InlineData("abc", 0.5f, "a|b|c")]
    [InlineData("abc def", 7, "abc def")]
    [InlineData("ab cd", 0.5f, "a|b |c|d")]
    [InlineData("कस्तर", 2, "क|स्त|र")]
    [InlineData("안녕 하세요", 4, "안녕 |하세요")]
    [InlineData("日本語日本語", 4, "日本語日|本語")]
    [InlineData("a\nb\n", 9, "a¶|b¶|")]
    [InlineData("a\nb", 9, "a¶|b")]
    [InlineData("ab גד הו zu", 6, "ab דג |וה zu")]
    [InlineData("", 9, "")]
    public void Lines_are_as_full_as_they_can_be(string content, float width, string expected) =>
        Assert.Equal(expected, Break(Shape(content), width));

    [Fact]
    public void Spaces_hang_over_the_end_of_a_line()
    {
        var text = Shape("abcd  efgh");
        TextLine[] lines = [];
        ShapedRun[] runs = [];

        LineBreaker.BreakLines(text.Input, 4, ref lines, out _, ref runs, out _, out var demand);

        // The line's width is 4 for "abcd", and its two spaces are reported apart. The demand is 4
        // too, as "efgh" is no wider.
        Assert.Equal((4, 2, false), (lines[0].width, lines[0].trailingWhitespace, lines[0].endedByMandatoryBreak));
        Assert.Equal(4, demand);
    }

    [Fact]
    public void Hidden_characters_take_no_room_and_hidden_lines_vanish()
    {
        var text = Shape("ab\ncd\nef");
        // Marks a, c and d as hidden. The second line then has nothing left but its line feed and
        // is dropped together with it, though the line feed itself is not marked.
        text.Hidden = [1, 0, 0, 1, 1, 0, 0, 0];
        foreach (var i in (int[])[0, 3, 4]) text.Widths[i] = 0;

        Assert.Equal("b¶|ef", Break(text, 9));
    }

    [Theory]
    [InlineData(11, "aa, bb, cc")]
    [InlineData(8, "aa, bb|cc")]
    [InlineData(3, "aa|bb|cc")]
    public void A_delimiter_is_shown_only_with_the_segment_after_it(float width, string expected)
    {
        var text = Shape("aa, bb, cc");
        // The segments are the two ", " at 2 and 6. At width 8 "aa, bb" takes 6, and ", cc" would
        // make it 10, so the break falls at the second delimiter, which then shows on neither
        // line.
        text.Segments = [new(2, 2), new(6, 2)];
        Assert.Equal(expected, Break(text, width));
    }

    [Fact]
    public void The_least_and_the_full_width_are_measured_without_hanging_spaces()
    {
        var (least, full) = (0f, 0f);
        var text = Shape("abc defgh \nij");
        LineBreaker.MeasureIntrinsic(text.Input, 0, text.CodePoints.Length, 0, ref least, ref full);

        // The least width is the longest word, "defgh" with 5; the full width is "abc defgh" with
        // 9, without the space before the line feed.
        Assert.Equal((5, 9), (least, full));
        Assert.Equal(9, LineBreaker.ComputeMaxLineWidthAtMandatoryBreaks(text.Input, measureTrailingWhitespace: false));
        // Index 11 is the place just after the line feed. Once it is passed, the result is the
        // width of all 13 characters as one line.
        Assert.Equal(13, LineBreaker.ComputeMaxLineWidthAtMandatoryBreaks(text.Input, measureTrailingWhitespace: false, [11]));
    }

    [Fact]
    public void A_line_of_endless_spaces_takes_no_more_than_its_length()
    {
        // The spaces all hang on the first line, so b alone is left for the second. Looking
        // through them again for each character would take some 90 billion steps.
        var text = Shape("a" + new string(' ', 300_000) + "b");
        Assert.EndsWith("|b", Break(text, 4));
    }
}
