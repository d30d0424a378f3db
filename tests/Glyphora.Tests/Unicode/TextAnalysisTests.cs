/*
 * Checks script, emoji, grapheme and bidi analysis on short strings whose results can be read off
 * by eye. CodePoints turns each string into the form that the analyzers take, and results with
 * several values are joined with spaces to be compared as text. The last test repeats short
 * patterns up to 300,000 characters to show that the algorithms get through long text in
 * reasonable time.
 */
using System.Text;

namespace Halvane.Tests.Unicode;

public sealed class TextAnalysisTests
{
    static readonly UnicodeTables tables = UnicodeData.Provider.Tables;

    static int[] CodePoints(string text) => [.. text.EnumerateRunes().Select(rune => rune.Value)];

    /// <summary>
    /// A character without a script of its own takes the one before it, as the space in "a ב" does,
    /// or the one after it if none came before, as in "1 α". With no script anywhere, as in "(1)",
    /// it stays Common.
    /// </summary>
    [Theory]
    [InlineData("a, b", "Latin Latin Latin Latin")]
    [InlineData("1 α", "Greek Greek Greek")]
    [InlineData("a ב", "Latin Latin Hebrew")]
    [InlineData("(1)", "Common Common Common")]
    public void Punctuation_takes_the_script_around_it(string text, string expected)
    {
        // Sized by chars, which equals the number of code points only while the test strings hold
        // no surrogate pairs. A pair would leave an entry over at the end.
        var scripts = new UnicodeScript[text.Length];
        new ScriptAnalyzer(UnicodeData.Provider).Analyze(CodePoints(text), scripts);
        Assert.Equal(expected, string.Join(' ', scripts));
    }

    /// <summary>
    /// A variation selector overrides the default: U+FE0E turns the heart into text, and U+FE0F
    /// turns ® into an emoji. One regional indicator is not enough, but two make a flag. An empty
    /// cluster gives false.
    /// </summary>
    [Theory]
    [InlineData("❤", true)]
    [InlineData("❤\uFE0E", false)]
    [InlineData("®", false)]
    [InlineData("®\uFE0F", true)]
    [InlineData("1\uFE0F\u20E3", true)]
    [InlineData("1", false)]
    [InlineData("🏴", false)]
    [InlineData("🏴\U000E0067\U000E0062\U000E007F", true)]
    [InlineData("🏴\u200D☠\uFE0F", true)]
    [InlineData("🇩", false)]
    [InlineData("🇩🇪", true)]
    [InlineData("", false)]
    public void Emoji_are_told_from_text(string cluster, bool expected) =>
        Assert.Equal(expected, EmojiSequenceClassifier.IsEmojiCluster(CodePoints(cluster)));

    /// <summary>
    /// The family is 1, the two flags are 2, and the regional indicator left without a partner is
    /// 1, which makes 4. In the last case the space stands between two clusters and counts as well.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("a\u0301\u0302b", 2)]
    [InlineData("👨‍👩‍👧🇩🇪🇫🇷🇮", 4)]
    [InlineData("👨\u200D\u200D👩", 1)]
    [InlineData("क्ष क्", 3)]
    public void Characters_are_counted_as_a_reader_counts(string text, int expected) =>
        Assert.Equal(expected, new GraphemeBreaker(UnicodeData.Provider).CountGraphemeClusters(CodePoints(text)));

    /// <summary>
    /// The result lists text indexes from left to right. In "ab גד 12" the part from 3 to 7 runs
    /// right to left, so 5 4 3 come out backward, while the digits 6 7 keep their order and move in
    /// front of them.
    /// </summary>
    [Theory]
    [InlineData("abc", "0 1 2")]
    [InlineData("אבג", "2 1 0")]
    [InlineData("ab גד 12", "0 1 2 6 7 5 4 3")]
    public void Mixed_text_is_ordered_from_left_to_right(string text, string expected) =>
        Assert.Equal(expected, string.Join(' ', new BidiEngine().GetVisualOrder(CodePoints(text), BidiParagraphDirection.LeftToRight)));

    /// <summary>Each of these makes some rule look far along the text. Were it to look again at every character, this would run for hours.</summary>
    [Theory]
    [InlineData("🇩")]
    [InlineData(")%")]
    [InlineData("$(")]
    [InlineData(" \u0301")]
    [InlineData("\"\u200D ")]
    [InlineData("\u2068")]
    [InlineData("\u2068\u2069א")]
    [InlineData("\u202B(")]
    [InlineData("א(a)1,")]
    [InlineData("a'\u00AD")]
    [InlineData("\uFFFD\u2029")]
    public void A_long_text_takes_no_more_than_their_length(string pattern)
    {
        var part = CodePoints(pattern);
        var text = new int[300_000];
        // Repeats the pattern; the last copy may be cut short.
        for (var i = 0; i < text.Length; i++) text[i] = part[i % part.Length];
        var flags = new bool[text.Length + 1];

        // The last entry is the end of the text, which is a mandatory break whatever the pattern
        // is.
        Assert.Equal(LineBreakType.Mandatory, new LineBreakAlgorithm().GetBreakOpportunities(text)[^1]);
        Assert.Equal(text.Length, new BidiEngine().Process(text, BidiParagraphDirection.Auto).levelsLength);
        GlyphoraWordBurst.Resolve(text, tables, new WordBreakProperty[text.Length], flags);
        GlyphoraGraphemeBurst.Resolve(text, tables, new GraphemeClusterBreak[text.Length], flags);
        Assert.True(flags[^1]);
    }
}
