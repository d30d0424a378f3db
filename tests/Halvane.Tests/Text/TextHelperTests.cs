/*
 * Checks small text helpers: UTF-16 decoding and comparison, range parsing, ASCII tests and string
 * interning. The UTF-16 tests share one concern, that a surrogate pair counts as one character and
 * is not cut, while half a pair on its own must still give a defined result.
 */
namespace Halvane.Tests.Text;

public sealed class TextHelperTests
{
    /// <summary>
    /// Both characters start with the same high surrogate and differ only in the low one, which
    /// tempts a comparison by single chars to cut the pair.
    /// </summary>
    const string Smile = "😀";
    const string Sad = "😞";

    [Fact]
    public void Decodes_pairs_and_tells_lone_surrogates_apart()
    {
        Assert.Equal((0x1F600, 2), (Utf16.DecodeAt(Smile, 0, out var size), size));
        Assert.Equal((0xDE00, 1), (Utf16.DecodeAt(Smile, 1, out size), size));
        // DecodeAt returns a lone half as it is, while DecodeScalarAt replaces it with U+FFFD.
        Assert.Equal((0xFFFD, 1), (Utf16.DecodeScalarAt(Smile, 1, out size), size));
        Assert.Equal((0xFFFD, 1), (Utf16.DecodeScalarAt(Smile.AsSpan(0, 1), 0, out size), size));
        Assert.Equal(4, Utf16.CountCodepoints("a" + Smile + "b" + Smile[..1]));
        // A prefix of 2 would end inside the pair and shrinks to 1; a prefix of 3 ends right after
        // it.
        Assert.Equal([1, 3], [Utf16.SafePrefixLength("a" + Smile + "b", 2), Utf16.SafePrefixLength("a" + Smile + "b", 3)]);
    }

    /// <summary>
    /// The common start is matched first, so "aaa" to "aa" loses its last letter, at 2. In the
    /// Smile to Sad case the start moves back from 2 to 1 to take in the whole pair.
    /// </summary>
    [Theory]
    [InlineData("abc", "abc", 3, 0, 0)]
    [InlineData("abc", "abXc", 2, 0, 1)]
    [InlineData("aaa", "aa", 2, 1, 0)]
    [InlineData("x" + Smile + "y", "x" + Sad + "y", 1, 2, 2)]
    [InlineData(Smile, Smile + Smile, 2, 0, 2)]
    [InlineData("", "ab", 0, 0, 2)]
    public void Finds_the_changed_range_between_whole_characters(string before, string after, int start, int removed, int added)
    {
        Utf16.GetChangedRange(before, after, out var foundStart, out var foundRemoved, out var foundAdded);
        Assert.Equal((start, removed, added), (foundStart, foundRemoved, foundAdded));
    }

    [Fact]
    public void A_common_low_surrogate_is_no_common_end()
    {
        // Two characters that differ only in their first half.
        Utf16.GetChangedRange("\uD83D\uDE00", "\uD83C\uDE00", out var start, out var removed, out var added);
        // Taking the shared low half as a common end would give 0, 1, 1 and cut both pairs.
        Assert.Equal((0, 2, 2), (start, removed, added));
    }

    [Theory]
    [InlineData("hello", Utf16TokenClass.Word)]
    [InlineData(", ", Utf16TokenClass.Separator)]
    [InlineData("hi!", Utf16TokenClass.Mixed)]
    [InlineData("", Utf16TokenClass.Mixed)]
    [InlineData(Smile, Utf16TokenClass.Word)]
    public void Classifies_what_was_typed(string text, Utf16TokenClass expected) => Assert.Equal(expected, Utf16.ClassifyToken(text));

    [Theory]
    [InlineData("..", "..")]
    [InlineData("0..", "..")]
    [InlineData("2..^1", "2..^1")]
    [InlineData("..^0", null)]
    [InlineData("-1..3", null)]
    [InlineData("a..3", null)]
    [InlineData("3", null)]
    [InlineData(null, null)]
    public void Reads_ranges(string? text, string? expected)
    {
        Assert.Equal(expected is not null, RangeEx.TryParse(text, out var range));
        // A failed parse leaves the default range, 0..0. The text "..^0" is refused, although it
        // means the same as "..".
        Assert.Equal(expected switch { ".." => .., "2..^1" => 2..^1, _ => 0..0 }, range);
        Assert.Equal(expected == "..", RangeEx.IsAll(text));
    }

    [Fact]
    public void Knows_ascii()
    {
        Assert.True(Ascii.StartsWithIgnoreCase("-RGB(1", 1, "rgb"));
        // Only the text is folded, so the prefix has to be given in lower case.
        Assert.False(Ascii.StartsWithIgnoreCase("rgb(", 0, "RGB"));
        // These two differ only in the bit that separates upper from lower case, but they are not
        // letters and must not match.
        Assert.False(Ascii.StartsWithIgnoreCase("@", 0, "`"));
        Assert.False(Ascii.StartsWithIgnoreCase("rg", 0, "rgb"));
        Assert.False(Ascii.IsWhitespace('\v'));
        Assert.True(Ascii.TryHexDigit('f', out var digit));
        Assert.Equal(15, digit);
        Assert.False(Ascii.TryHexDigit('g', out _));
    }

    [Fact]
    public void Interns_what_was_read_lately()
    {
        var first = SpanIntern.Get("name 0");
        Assert.Same(first, SpanIntern.Get("xname 0".AsSpan(1)));
        for (var i = 1; i < 3000; i++) SpanIntern.Get($"name {i}");
        // Still known after 2999 other names. The 6000 that follow push it out, and the same text
        // then gives a new instance.
        Assert.Same(first, SpanIntern.Get("name 0"));
        for (var i = 3000; i < 9000; i++) SpanIntern.Get($"name {i}");
        Assert.NotSame(first, SpanIntern.Get("name 0"));
        Assert.Same("", SpanIntern.Get(""));
    }
}
