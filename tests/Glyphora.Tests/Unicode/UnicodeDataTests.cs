/*
 * Checks the Unicode property tables and the text helpers of UnicodeData. Lookups go through one
 * shared provider, while the test for damaged data builds its own from changed copies of the
 * embedded resource. The remaining tests cover the conversion between chars and code points, where
 * a surrogate pair is one character in two chars, and the handling of line endings.
 */
namespace Halvane.Tests.Unicode;

public sealed class UnicodeDataTests
{
    static readonly UnicodeDataProvider provider = UnicodeData.Provider;

    [Fact]
    public void Characters_have_the_properties_of_Unicode_17()
    {
        Assert.Equal(UnicodeScript.TolongSiki, provider.GetScript(0x11DB0));
        Assert.Equal(LineBreakClass.HH, provider.GetLineBreakClass(0x2010));
        Assert.Equal(EastAsianWidth.W, provider.Tables.GetEastAsianWidth(0x1FAC8));
        Assert.Equal(BidiClass.RightToLeft, provider.GetBidiClass(0x5FF)); // not assigned yet, but in a Hebrew block
        Assert.Equal((JoiningType.DualJoining, JoiningGroup.Beh), (provider.GetJoiningType(0x628), provider.Tables.GetJoiningGroup(0x628)));
        // U+1E9E is uppercase already and maps to itself. U+01C4 has a titlecase form of its own,
        // U+01C5. ß would need two letters in uppercase, so the simple mapping leaves it as it is.
        Assert.Equal((0x1E9E, 0x1C5, 'ß'), (provider.GetSimpleUppercase(0x1E9E), provider.GetSimpleTitlecase(0x1C4), provider.GetSimpleUppercase('ß')));
        Assert.Equal((BidiPairedBracketType.Close, '('), (provider.Tables.GetPairedBracketType(')'), provider.Tables.GetPairedBracket(')')));
        Assert.Equal([UnicodeScript.Latin, UnicodeScript.Bopomofo], provider.GetScriptExtensions(0x2C7));
        // A character without a list of extensions gets its own script as the one entry.
        Assert.Equal([UnicodeScript.Latin], provider.GetScriptExtensions('a'));
    }

    /// <summary>
    /// The values lie just below the range of code points, just above its end at 0x10FFFF, and at
    /// the limit of int. Case mapping hands such a value back unchanged.
    /// </summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(0x110000)]
    [InlineData(int.MaxValue)]
    public void What_is_no_character_has_the_defaults(int codePoint)
    {
        Assert.Equal(LineBreakClass.XX, provider.GetLineBreakClass(codePoint));
        Assert.Equal(GeneralCategory.Cn, provider.GetGeneralCategory(codePoint));
        Assert.Equal(UnicodeScript.Unknown, provider.GetScript(codePoint));
        Assert.Equal(codePoint, provider.GetSimpleUppercase(codePoint));
    }

    [Fact]
    public void Damaged_data_is_refused_with_its_reason()
    {
        using var stream = typeof(UnicodeData).Assembly.GetManifestResourceStream("UnicodeData")!;
        var data = new byte[stream.Length];
        stream.ReadExactly(data);

        // Changing the first byte is enough to break the signature.
        Assert.Contains("signature mismatch", Assert.Throws<InvalidDataException>(() => Load(0, 1)).Message);
        Assert.Equal("UnicodeData.bytes has no Word_Break section.", Assert.Throws<InvalidDataException>(() => Load(64, 0, 0, 0, 0)).Message);
        // The bytes 0, 0, 0, 0x80 are 0x80000000 as a little-endian number, which is more than an
        // int can hold.
        Assert.Throws<OverflowException>(() => Load(64, 0, 0, 0, 0x80));
        Assert.Throws<IndexOutOfRangeException>(() => new UnicodeDataProvider(data[..^4]));

        // Writes the bytes over a fresh copy at the given place, so that the damage of one case
        // does not reach the next.
        UnicodeDataProvider Load(int at, params byte[] bytes)
        {
            var damaged = data.ToArray();
            bytes.CopyTo(damaged, at);
            return new(damaged);
        }
    }

    [Fact]
    public void Lone_surrogates_count_and_decode_as_one_character()
    {
        // Six chars but five characters: a, the pair at 1 and 2, a low surrogate alone at 3, b,
        // and a high surrogate alone at 5. A lone one decodes as U+FFFD with size 1.
        const string text = "a\uD83D\uDE00\uDE00b\uD83D";
        Assert.Equal(5, UnicodeData.CountCodepoints(text));
        Assert.Equal((0x1F600u, 2), (UnicodeData.DecodeAt(text, 1, out var size), size));
        Assert.Equal((0xFFFDu, 1), (UnicodeData.DecodeAt(text, 3, out size), size));
        Assert.Equal((0xFFFDu, 1), (UnicodeData.DecodeAt(text, 5, out size), size));

        var chars = new int[6];
        UnicodeData.MapCodepointsToChars(text, [0, 1, 2, 3, 4, 9], chars);
        // From the third character on, the char index is one higher because of the pair. The 9
        // lies past the end and gives the length, 6.
        Assert.Equal([0, 1, 3, 4, 5, 6], chars);
        var codepoints = new int[4];
        UnicodeData.MapCharsToCodepoints(text, [1, 2, 3, 99], codepoints);
        // Char 2 is the second half of the pair and maps to the character after it, 2, just as
        // char 3 does. The 99 gives the number of characters, 5.
        Assert.Equal([1, 2, 2, 5], codepoints);
    }

    [Fact]
    public void Every_line_ending_becomes_a_line_feed()
    {
        const string text = "a\r\nb\r\r\nc";
        // As long as the text, which is enough because the result can only get shorter. The
        // overload with a buffer returns how many chars it wrote.
        var buffer = new char[text.Length];
        // "\r\r\n" gives two line feeds: the first \r stands alone, and the second goes with the
        // \n.
        Assert.Equal("a\nb\n\nc", UnicodeData.NormalizeNewlines(text));
        Assert.Equal("a\nb\n\nc", new string(buffer, 0, UnicodeData.NormalizeNewlines(text, buffer)));
        Assert.Equal("abc", UnicodeData.StripMandatoryBreaks("a\u2028b\vc\n"));
    }
}
