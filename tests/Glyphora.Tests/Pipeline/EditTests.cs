/*
 * Compares a text whose processor is kept through edits with one laid out from nothing, to show
 * that what is carried over between passes changes no result. FirstPass runs the stages of the
 * first pass by hand and returns the number of shaping jobs, which tells how much was reused.
 * AssertAlike compares the buffers and measures of two texts once both have lines and positions.
 */
namespace Halvane.Tests;

/// <summary>A long text that is changed here and there comes out as if it had been laid out anew.</summary>
public sealed class EditTests
{
    static readonly string[] words =
        ["the", "harbour", "office", "waffle", "AVATAR", "To", "Yes,", "ferry.", "it's", "a", "I", "well-known", "3.14", "24", "(so)", "“quiet”", "naïve", "e\u0301te\u0301"];

    // Each of them reaches further than its word in some way.
    static readonly string[] oddities =
    [
        "\n", "\r\n", "\n\n", "\u2028", "\u001C", "\t", "  ", "\u00A0", "\u200B", "\u200D", "\u00AD", "\u0301", "$(", "(", ")", "%", "—", "שלום", "مرحبا", "слово",
        "λόγος", "한국어", "漢字", "ไทย", "😀", "🇩", "\uD800", "\uE000", "\u202E", "\u202A", "\u202C", "\u2067", "\u2069", new('m', 60),
    ];

    [Theory]
    [InlineData(1, HorizontalAlignment.Start, VerticalAlignment.Top, 0)]
    [InlineData(2, HorizontalAlignment.Center, VerticalAlignment.Middle, 4)]
    [InlineData(3, HorizontalAlignment.Justify, VerticalAlignment.Top, 10)]
    [InlineData(4, HorizontalAlignment.End, VerticalAlignment.Bottom, 30)]
    public void Random_edits_give_what_a_whole_pass_gives(int seed, HorizontalAlignment horizontal, VerticalAlignment vertical, int oddPercent)
    {
        var random = new Random(seed);
        using var edited = new LaidText { Width = 2500 };
        (edited.settings.layout.horizontalAlignment, edited.settings.layout.verticalAlignment, edited.settings.layout.maxHeight) = (horizontal, vertical, 9000);
        var (text, mended) = ("", 0);
        const int Rounds = 600;
        for (var round = 0; round < Rounds; round++)
        {
            // Three cases in ten go to the start, the end and the first line break; Math.Max turns
            // the -1 of a text without a break into 0.
            var at = random.Next(10) switch { 0 => 0, 1 => text.Length, 2 => Math.Max(0, text.IndexOf('\n')), _ => random.Next(text.Length + 1) };
            var inserted = string.Concat(Enumerable.Range(0, random.Next(3)).Select(_ =>
                (random.Next(100) < oddPercent ? Pick(oddities) : Pick(words)) + (random.Next(2) == 0 ? " " : "")));
            // Every 25th round, the first included, begins a new page. The others replace up to
            // eight UTF-16 units after the position, which can cut a surrogate pair or a \r\n in
            // two.
            text = round % 25 == 0 ? Page(random) : text[..at] + inserted + text[Math.Min(text.Length, at + random.Next(9))..];
            if (random.Next(20) == 0) edited.Width = random.Next(1500, 3500);

            if (FirstPass(edited, text) == 0) mended++;
            // Not every text is laid out before the next one comes.
            if (random.Next(10) == 0) continue;
            using var anew = new LaidText { settings = edited.settings };
            // FirstPass has already analysed and shaped the edited text, so LayAgain only adds
            // lines and positions.
            AssertAlike(anew.Lay(text), edited.LayAgain());
        }
        // Equal results would also come from reusing nothing, so at least 300 of the 600 rounds
        // must pass without a shaping job, or 120 where odd pieces are mixed in.
        Assert.InRange(mended, Rounds / (oddPercent == 0 ? 2 : 5), Rounds);

        string Pick(string[] list) => list[random.Next(list.Length)];
    }

    [Fact]
    public void A_digit_far_inside_a_bracket_ties_it_to_its_currency_sign()
    {
        // These 319 characters lie between the bracket and the word that becomes a digit, so
        // looking only near the edited word would miss what changes at the bracket.
        var rest = string.Join(' ', Enumerable.Repeat("some more words", 20));
        using var edited = new LaidText().Lay($"It costs $({rest} many {rest}");
        using var anew = new LaidText();

        AssertAlike(anew.Lay($"It costs $({rest} 5 {rest}"), edited.Lay($"It costs $({rest} 5 {rest}"));
    }

    /// <summary>
    /// Each difference makes the first layout unusual and is then taken back, so the second one
    /// runs with plain settings over buffers that hold unusual results. The added word leaves the
    /// first three of the four paragraphs as they were, and these are the ones that could be reused
    /// wrongly.
    /// </summary>
    [Theory]
    [InlineData("listener")]
    [InlineData("fit")]
    [InlineData("size")]
    [InlineData("direction")]
    public void Nothing_is_taken_over_from_a_pass_that_was_different(string difference)
    {
        var page = Page(new(5));
        using var edited = new LaidText { Width = 2500 };
        var settings = edited.settings;
        if (difference == "listener") edited.processor.Shaped.Subscribe(Widen);
        if (difference == "size") edited.settings.fontSize /= 2;
        if (difference == "direction") edited.settings.baseDirection = TextDirection.RightToLeft;
        edited.Lay(page);
        if (difference == "fit") edited.processor.ApplyFitAdjustments(new(trackingEm: 0.1f, glyphScale: 1, lineHeightScale: 1));
        if (difference == "listener") edited.processor.Shaped.Unsubscribe(Widen);
        edited.settings = settings;

        using var anew = new LaidText { settings = settings };
        AssertAlike(anew.Lay(page + " more"), edited.Lay(page + " more"));

        void Widen() => edited.buffers.shapedGlyphs[0].advanceX *= 2;
    }

    [Theory]
    [InlineData(0), InlineData(1)]
    public void Words_whose_neighbours_look_different_without_their_surroundings_are_shaped_with_their_paragraph(int side)
    {
        // Each word with its space takes 11 characters, so the edit at 125 falls in the word at
        // 121 to 130. Cluster 110 is the first letter of the word before it, 141 the last letter
        // of the word after it.
        var page = string.Join(' ', Enumerable.Repeat("lighthouse", 40));
        using var edited = new LaidText().Lay(page);
        // As a font does that has several forms of a letter and takes them in turn.
        var letter = side == 0 ? 110 : 141;
        edited.buffers.shapedGlyphs[edited.buffers.shapedGlyphs.Span.ToArray().Index().Single(one => one.Item.cluster == letter).Index].glyphId++;

        // The altered glyph no longer matches what its word gives when shaped alone, so the whole
        // paragraph becomes a job. That job replaces the altered glyph, and the way back needs
        // none.
        Assert.Equal(1, FirstPass(edited, page[..125] + 'x' + page[126..]));
        Assert.Equal(0, FirstPass(edited, page));
    }

    static string Page(Random random) => string.Join('\n', Enumerable.Range(0, 4).Select(_ =>
        string.Join(' ', Enumerable.Range(0, random.Next(20, 50)).Select(_ => words[random.Next(words.Length)]))));

    /// <summary>Returns how many paragraphs had to be shaped.</summary>
    static int FirstPass(LaidText text, string source)
    {
        var processor = text.processor;
        processor.InvalidateFirstPassData();
        processor.BeginFirstPassA(source, text.settings);
        for (var i = 0; i < processor.PendingAnalysisJobCount; i++) processor.RunAnalysisJob(i);
        processor.BeginFirstPassB();
        // Shape jobs are known only after BeginFirstPassB, which needs the analysis jobs to be
        // done.
        var jobs = processor.PendingShapeJobCount;
        for (var i = 0; i < jobs; i++) processor.RunShapeJob(i);
        processor.FinishFirstPass();
        return jobs;
    }

    /// <summary>
    /// The buffers follow in about the order in which they are filled, so the first one to differ
    /// points to the earliest stage that went wrong.
    /// </summary>
    static void AssertAlike(LaidText expected, LaidText actual)
    {
        Same(one => one.buffers.codepoints);
        Same(one => one.buffers.bidiLevels);
        Same(one => one.buffers.scripts);
        Same(one => one.buffers.breakOpportunities);
        Same(one => one.buffers.graphemeBreaks);
        Same(one => one.buffers.wordBoundaries);
        Same(one => one.processor.fonts.ids);
        Same(one => one.buffers.shapedRuns);
        Same(one => one.buffers.shapedGlyphs);
        Same(one => one.buffers.cpWidths);
        Same(one => one.buffers.lines);
        Same(one => one.buffers.orderedRuns);
        Same(one => one.buffers.positionedGlyphs);
        Assert.Equal(Paragraphs(expected), Paragraphs(actual));
        Assert.Equal(Measures(expected), Measures(actual));

        void Same<T>(Func<LaidText, PooledBuffer<T>> buffer) where T : unmanaged => Assert.Equal(buffer(expected).Span.ToArray(), buffer(actual).Span.ToArray());

        static (int, int, byte)[] Paragraphs(LaidText text) => [.. text.buffers.paragraphs.Span.ToArray().Select(one => (one.cpStart, one.cpCount, one.baseLevel))];

        static object Measures(LaidText text) => (
            text.buffers.baseDirection, text.processor.LayoutBounds, text.processor.ResultWidth, text.processor.ResultHeight, text.processor.LastLineBottom,
            text.processor.UnbreakableWidth(LaidText.Size));
    }
}
