/*
 * Checks the scanning and cutting that ropes are built on. TextScan decodes UTF-8 and summarizes
 * chars or bytes, with equal results for the same text. Summaries of neighbouring parts must
 * combine to that of the whole wherever the cut falls. RopeBuilder then chooses cuts that keep
 * characters and line ends together.
 */
using System.Text;

namespace Halvane.Tests.Storage;

public sealed class TextScanTests
{
    [Theory]
    [InlineData(new byte[] { 0xC3, 0x28 }, "\uFFFD(")]
    [InlineData(new byte[] { 0xED, 0xA0, 0x80 }, "\uFFFD\uFFFD\uFFFD")]
    [InlineData(new byte[] { 0xF4, 0x90, 0x80, 0x80 }, "\uFFFD\uFFFD\uFFFD\uFFFD")]
    [InlineData(new byte[] { 0xE0, 0x80, 0x80, 0x61 }, "\uFFFD\uFFFD\uFFFDa")]
    [InlineData(new byte[] { 0xF0, 0x9F, 0x98 }, "\uFFFD\uFFFD\uFFFD")]
    [InlineData(new byte[] { 0x61, 0xF0, 0x9F, 0x98, 0x80, 0xC3, 0xA9 }, "a\U0001F600é")]
    public void Each_byte_that_is_no_text_reads_as_one_replacement(byte[] utf8, string expected)
    {
        var buffer = new char[10];
        Assert.Equal(expected, new string(buffer, 0, TextScan.DecodeUtf8(utf8, 0, buffer)));
        Assert.Equal(TextScan.Summarize(expected, new()), TextScan.Summarize(utf8, new()));
        // The skip counts UTF-16 chars of the output, not bytes. In the last case, skipping 2
        // lands inside the emoji, so decoding must start with its low half.
        for (var skip = 0; skip <= expected.Length; skip++)
            Assert.Equal(expected[skip..], new string(buffer, 0, TextScan.DecodeUtf8(utf8, skip, buffer)));
    }

    [Theory]
    [InlineData("a\r\nb\r\r\n\r", 4)]
    [InlineData("\u001C\u001D\u001E\u0085\u2029", 5)]
    [InlineData("\v\f\u2028", 0)]
    public void Paragraphs_end_at_separators_and_parts_add_up(string text, int separators)
    {
        var whole = TextScan.Summarize(text, new());
        Assert.Equal(separators, whole.separators);
        // A cut between \r and \n gives both parts a separator of their own, which Combine has to
        // merge into one.
        for (var cut = 0; cut <= text.Length; cut++)
            Assert.Equal(whole, TextScanResult.Combine(TextScan.Summarize(text.AsSpan(..cut), new()), TextScan.Summarize(text.AsSpan(cut..), new())));
    }

    [Fact]
    public void The_halves_of_a_pair_add_up_to_one_character() =>
        Assert.Equal(TextScan.Summarize("\U0001F600", new()),
            TextScanResult.Combine(TextScan.Summarize("\uD83D", new()), TextScan.Summarize("\uDE00", new())));

    [Theory]
    [InlineData("<", "plain", false)]
    [InlineData("<", "a <b>", true)]
    [InlineData("<", "é", false)]
    [InlineData("<é", "ü", true)]
    [InlineData(null, "a", true)]
    [InlineData(null, "", false)]
    public void Text_that_may_hold_markup_is_marked(string? triggers, string text, bool expected)
    {
        // The flag means "may hold", not "does hold": with the trigger é, a text of only ü is
        // flagged too. With null triggers, non-empty text is flagged.
        var profile = new ScanProfile();
        profile.SetTriggers(triggers);
        Assert.Equal(expected, TextScan.Summarize(Encoding.UTF8.GetBytes(text), profile).flags.HasFlag(TextBlockFlags.ParseTriggers));
    }

    [Fact]
    public void Blocks_are_cut_after_paragraphs_and_never_inside_a_character()
    {
        // A separator close before the limit is preferred, so the cut is at 3000. In the next case
        // the one ending at 1001 is too early and the full 4096 is used. A pair or \r\n lying
        // across 4096 moves the cut back to 4095.
        Check(3000, new string('x', 2999) + "\n" + new string('x', 2000));
        Check(4096, new string('x', 1000) + "\n" + new string('x', 3999));
        Check(4095, new string('x', 4095) + "\U0001F600" + new string('x', 50));
        Check(4095, new string('x', 4095) + "\r\n" + new string('x', 50));
        // The limit here is in bytes: the emoji takes bytes 4094 to 4097, so the cut goes before
        // it.
        Assert.Equal(4094, RopeBuilder.ChooseUtf8Cut(Encoding.UTF8.GetBytes(new string('x', 4094) + "\U0001F600xx"), 4096));

        static void Check(int expected, string text) => Assert.Equal(expected, RopeBuilder.ChooseCut(text, TextBlock.TargetChars));
    }
}
