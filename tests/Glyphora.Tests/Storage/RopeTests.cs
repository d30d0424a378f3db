/*
 * Checks Rope and TextSearch against plain strings and hand-counted ranges. Random edits go to a
 * rope and a string in parallel, and Check compares text, counts and index conversions after each
 * step. Other tests cover surrogate pairs, the order of events, leases, block measurements and
 * matches across block borders. Rope edits take char positions, while search ranges and the counts
 * in an EditShape are in code points, so an emoji is two in one and one in the other.
 */
using System.Text;

namespace Halvane.Tests.Storage;

public sealed class RopeTests
{
    /// <summary>Any mix of edits must leave the same text, counts and places as the same edits of a plain string.</summary>
    [Theory]
    [InlineData(1, 40)]
    [InlineData(2, 5_000)]
    [InlineData(3, 20_000)]
    public void Edits_give_the_same_text_as_those_of_a_string(int seed, int longest)
    {
        // Lone surrogate halves and separate \r and \n are included so that neighbouring pieces
        // and edits can form or break pairs and line ends. The fixed seed makes a failure
        // repeatable.
        string[] pieces = ["a", "bc", "\r", "\n", "\r\n", "é", "\u2029", "\U0001F600", "\uD83D", "\uDE00", "word ", "\u0085"];
        var random = new Random(seed);
        var rope = new Rope();
        var text = "";
        for (var step = 0; step < 150; step++)
        {
            var inserted = new StringBuilder();
            // Pieces are added until the length is reached, so the last may overshoot it. A length
            // of zero inserts nothing and makes the step a pure deletion.
            for (var length = random.Next(longest); inserted.Length < length;) inserted.Append(pieces[random.Next(pieces.Length)]);
            var start = rope.SnapToPairBoundary(random.Next(text.Length + 1));
            // Up to twice the longest insertion may be removed, so the text shrinks as well as
            // grows and blocks are merged as well as split.
            var end = rope.SnapToPairBoundary(Math.Min(text.Length, start + random.Next(2 * longest)));
            if (end < start) end = start;

            var shape = rope.Replace(start, end - start, inserted.ToString());
            // Must run before text is updated, as the removed part is counted in the old string.
            // Both parts are counted on their own, even if a half at their edge joins a neighbour.
            Assert.Equal((UnicodeData.CountCodepoints(text.AsSpan(start, end - start)), UnicodeData.CountCodepoints(inserted.ToString())), (shape.Removed, shape.Inserted));
            text = text[..start] + inserted + text[end..];
            Check(rope, text, random);
        }
    }

    static void Check(Rope rope, string text, Random random)
    {
        Assert.Equal(text, rope.ToString());
        var scan = TextScan.Summarize(text, new());
        Assert.Equal((scan.codepoints, scan.separators + 1), (rope.CodepointCount, rope.ParagraphCount));
        // An empty block is allowed only as the sole block, which is how an empty text is held. A
        // block may exceed TextBlock.MaxChars by one char.
        for (var block = 0; block < rope.BlockCount; block++)
            Assert.InRange(rope.BlockCharCount(block), rope.BlockCount == 1 ? 0 : 1, TextBlock.MaxChars + 1);

        var at = random.Next(text.Length + 1);
        at = rope.SnapToPairBoundary(at);
        var codepoint = UnicodeData.CountCodepoints(text.AsSpan(0, at));
        Assert.Equal((codepoint, at), (rope.CharToCodepointIndex(at), rope.CodepointToCharIndex(codepoint)));
        // At the very end there is no character to read, so that position is left out.
        if (at < text.Length) Assert.Equal((int)UnicodeData.DecodeAt(text, at, out _), rope.GetCodepointAt(codepoint));
        var paragraph = rope.CharToParagraph(at);
        // A paragraph's index is the number of separators before it, and paragraph n starts after
        // separator n - 1. In "a\nb", char 2 lies in paragraph 1, which starts after separator 0,
        // at char 2.
        Assert.Equal(TextBlock.CountSeparatorsBefore(text, at), paragraph);
        Assert.Equal(paragraph == 0 ? 0 : TextBlock.CharIndexAfterSeparator(text, paragraph - 1), rope.ParagraphStartChar(paragraph));
    }

    [Fact]
    public void Edits_that_would_part_a_pair_are_refused()
    {
        var rope = Rope.FromChars("a\U0001F600b");

        // The pair fills chars 1 and 2, so a deletion ending at 2 would cut it. The exception
        // names "start" although it is the end that falls inside the pair.
        Assert.Contains("Edit boundary splits a surrogate pair.", Assert.Throws<ArgumentException>("start", () => rope.Delete(0, 2)).Message);
        // Start 2 is inside the pair as well, so the range has to be checked before the
        // boundaries.
        Assert.Throws<ArgumentOutOfRangeException>("removeCount", () => rope.Delete(2, 9));
        Assert.Equal(("a\U0001F600b", 1), (rope.ToString(), rope.SnapToPairBoundary(2)));
    }

    [Fact]
    public void Setting_a_text_changes_only_the_middle()
    {
        var rope = Rope.FromChars("one \U0001F600 three");
        var version = rope.Version;

        // Both emoji share their high half, so a plain char comparison would find the first
        // difference at 5. The edit has to widen to the whole pair at 4, one code point out and
        // one in.
        var shape = rope.SetText("one \U0001F601 three");
        Assert.Equal((4, 1, 1), (shape.Start, shape.Removed, shape.Inserted));
        Assert.Equal("one \U0001F601 three", rope.ToString());
        // Setting an equal text is no edit and must leave the version alone.
        rope.SetText(rope.ToString());
        Assert.Equal(version + 1, rope.Version);
    }

    [Fact]
    public void Edits_are_told_in_their_order_also_when_one_answers_another()
    {
        var (rope, told) = (new Rope(), new List<EditShape>());
        rope.Edited += told.Add;
        // The nested insert happens while the first edit is still being reported, yet Edited must
        // tell the outer edit first. The length is 4 afterwards, so the handler does not answer
        // itself.
        rope.BlockEdited += _ =>
        {
            if (rope.Length == 3) rope.Insert(0, "_");
        };
        rope.Insert(0, "abc");
        Assert.Equal([3, 1], told.Select(edit => edit.Inserted));
    }

    [Fact]
    public void A_lease_keeps_the_text_as_it_was()
    {
        var rope = Rope.FromChars("before");
        // The arguments are not a char range: Lease(0, 1) gives back all six chars of "before".
        using var lease = rope.Lease(0, 1);
        rope.SetText("after");

        var buffer = new char[10];
        Assert.Equal("before", new string(buffer, 0, lease.CopyChars(buffer)));
        Assert.Equal("after", rope.ToString());
    }

    [Fact]
    public void Measured_blocks_keep_their_size_when_others_change()
    {
        var rope = Rope.FromChars(string.Concat(Enumerable.Repeat(new string('x', 99) + "\n", 200)));
        Assert.Equal(201 * 16, rope.TotalHeight + 16); // the empty last paragraph is drawn by the block before it
        rope.SetBlockMeasured(3, 500, 70, exact: true);
        // An estimate must not replace an exact measurement, so 500 and 70 have to survive this
        // call.
        rope.SetBlockMeasured(3, 1, 1, exact: false);
        rope.Insert(0, new string('y', 9000));

        // The new text in front shifts block indexes, so the measured block is found by its exact
        // flag. Single also fails if the flag was lost or spread to another block.
        var moved = Enumerable.Range(0, rope.BlockCount).Single(rope.IsBlockExact);
        Assert.Equal((500, 70, 1), (rope.BlockHeight(moved), rope.BlockWidth(moved), rope.MeasuredBlockCount));
        // The block is 500 high, so an offset of 499 still lies inside it. Positions above or
        // below the document give the first or last block.
        Assert.Equal(moved, rope.BlockAtY(rope.BlockTop(moved) + 499));
        Assert.Equal((0, rope.BlockCount - 1), (rope.BlockAtY(-5), rope.BlockAtY(1e9)));
    }

    [Fact]
    public void A_line_across_blocks_is_as_wide_as_all_of_them()
    {
        var rope = Rope.FromChars(new string('x', 10_000));
        // No separator means one paragraph over several blocks. Its width is 10 + 20 + 30 = 60,
        // and block 2 starts after the first two, at 10 + 20 = 30.
        for (var block = 0; block < 3; block++) rope.SetBlockMeasured(block, 16, 10 * (block + 1), exact: true);

        Assert.Equal((60, 30), (rope.ContentWidth, rope.BlockLeftInParagraph(2)));
    }

    [Theory]
    [InlineData("aaaa", "aa", StringComparison.Ordinal, "0..2 2..4")]
    [InlineData("Zarnock zARNOCK", "ZARN", StringComparison.OrdinalIgnoreCase, "0..4 8..12")]
    [InlineData("Zarnock", "zarn", StringComparison.Ordinal, "")]
    [InlineData("a", "", StringComparison.Ordinal, "")]
    [InlineData("a", "ab", StringComparison.Ordinal, "")]
    [InlineData("The har\u00ADbour, the HARBOUR\u00AD and the harbour", "harbour", StringComparison.OrdinalIgnoreCase, "4..12 18..25 35..42")]
    [InlineData("harbour", "har\u00ADbour", StringComparison.Ordinal, "0..7")]
    [InlineData("cafe\u0301 caf\u00E9 cafe CAFE\u0301", "caf\u00E9", StringComparison.OrdinalIgnoreCase, "0..5 6..10 16..21")]
    [InlineData("cafe\u0301 caf\u00E9 cafe CAFE\u0301", "cafe\u0301", StringComparison.Ordinal, "0..5 6..10")]
    [InlineData("cafe\u0301 caf\u00E9 cafe", "cafe", StringComparison.Ordinal, "11..15")]
    [InlineData("Vie\u0323\u0302t Vi\u1EC7t", "vi\u1EC7t", StringComparison.OrdinalIgnoreCase, "0..6 7..11")]
    [InlineData("\u1112\u1161\u11AB\u1100\u1173\u11AF \uD55C\uAE00", "\uD55C\uAE00", StringComparison.Ordinal, "0..6 7..9")]
    [InlineData("10\u00A0km 10 km", "10 km", StringComparison.Ordinal, "0..5 6..11")]
    [InlineData("a\u2122\uFE0E b\u2122", "\u2122", StringComparison.Ordinal, "1..3 5..6")]
    [InlineData("a\u00ADb e\u0301", "\u00AD", StringComparison.Ordinal, "1..2")]
    [InlineData("a\u00ADb e\u0301", "\u0301", StringComparison.Ordinal, "5..6")]
    [InlineData("a b\u00A0c", "\u00A0", StringComparison.Ordinal, "3..4")]
    [InlineData("The baker’s “Well\u2011read” and the baker's", "baker's", StringComparison.Ordinal, "4..11 32..39")]
    [InlineData("He said „Ja“, \"Ja\" and “Ja”", "\"ja\"", StringComparison.OrdinalIgnoreCase, "8..12 14..18 23..27")]
    [InlineData("a “b” \"c\"", "\"", StringComparison.Ordinal, "6..7 8..9")]
    [InlineData("well\u2011read", "well-read", StringComparison.Ordinal, "0..9")]
    public void Searching_finds_every_place(string text, string query, StringComparison comparison, string expected)
    {
        var results = new TextRange[5];
        var count = TextSearch.FindAllInDocument(Rope.FromChars(text), query, comparison, results);
        Assert.Equal(expected, string.Join(' ', results.Take(count)));
        // The same search over an array of code points must agree with the one over a rope. It
        // overwrites results, so the ranges are compared again.
        Assert.Equal(count, TextSearch.FindAll([.. text.EnumerateRunes().Select(rune => rune.Value)], query, comparison, results));
        Assert.Equal(expected, string.Join(' ', results.Take(count)));
    }

    [Fact]
    public void Matches_across_blocks_are_found()
    {
        var rope = Rope.FromChars(new string('.', 4090) + "needle in a haystack" + new string('.', 4000));
        var results = new TextRange[5];

        Assert.True(rope.BlockCount > 1);
        // 30,001 letters hold 10,000 matches of three with one letter left over. The larger buffer
        // leaves room for surplus matches to show up.
        var row = new TextRange[20_000];
        var found = TextSearch.FindAllInDocument(Rope.FromChars(new string('a', 30_001)), "aaa", StringComparison.Ordinal, row);
        Assert.Equal(Enumerable.Range(0, 10_000).Select(static i => new TextRange(3 * i, 3)), row[..found]);
        Assert.Equal(1, TextSearch.FindAllInDocument(rope, "needle in", StringComparison.Ordinal, results));
        Assert.Equal(new TextRange(4090, 9), results[0]);
        // The match starts at before + 2 and moves over the cut near 4096, so the border can fall
        // at different places in it, such as before the soft hyphen or the accent. Its six code
        // points are c, a, the soft hyphen, f, e and the accent.
        for (var before = 4080; before < 4100; before++)
        {
            var parted = Rope.FromChars(new string('.', before) + "a ca\u00ADfe\u0301" + new string('.', 9000));
            Assert.Equal((1, new TextRange(before + 2, 6)), (TextSearch.FindAllInDocument(parted, "caf\u00E9", StringComparison.Ordinal, results), results[0]));
            Assert.Equal(0, TextSearch.FindAllInDocument(parted, "cafe", StringComparison.Ordinal, results));
            var plain = Rope.FromChars(new string('.', before) + "A Needle" + new string('.', 9000));
            Assert.Equal((1, new TextRange(before + 2, 6)), (TextSearch.FindAllInDocument(plain, "needlE", StringComparison.OrdinalIgnoreCase, results), results[0]));
        }
        // A lone half is found only where it stands alone, not as the first half of the emoji.
        Assert.Equal(1, TextSearch.FindAllInDocument(Rope.FromChars("\U0001F600\uD83D"), "\uD83D", StringComparison.Ordinal, results));
        Assert.Contains("Range 2..5 is outside 0..4.", Assert.Throws<ArgumentOutOfRangeException>(() => TextSearch.RangeText([1, 2, 3, 4], new(2, 3))).Message);
        Assert.Equal("\U0001F600b", TextSearch.RangeText([0x1F600, 'b', 'c'], new(0, 2)));
    }
}
