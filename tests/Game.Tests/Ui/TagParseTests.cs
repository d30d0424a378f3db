using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Tests.Ui;

public sealed class TagParseTests
{
    [Theory]
    [InlineData("plain text", "plain text", "")]
    [InlineData("ab <c n=2 k=x>de f</c> g", "ab de f g", "c 3-6 cells 2-4 'de f' k=x n=2")]
    [InlineData("<a>x</a> <b>y</b>", "x y", "a 0-0 cells 0-0 'x'; b 2-2 cells 1-1 'y'")]
    [InlineData("<a>x</b>", "x", "a 0-0 cells 0-0 'x'")]
    [InlineData("<a n=1=2  m=>x</a>", "x", "a 0-0 cells 0-0 'x' m= n=1")]
    [InlineData("<t></t>abc", "abc", "t 0--1 cells 0--1 ''")]
    [InlineData("a < b\n<c>y</c>", "a < b\ny", "c 6-6 cells 4-4 'y'")]
    // What can't be read must not keep the level from being played.
    [InlineData("<a odd n=1 n=2>x</a>", "x", "a 0-0 cells 0-0 'x' n=1")]
    public void Tags_are_taken_out_and_told_by_characters_and_cells(string text, string plain, string tags)
    {
        var found = TagParseUtils.ParseTags(text, out var withoutTags).Select(t =>
            $"{t.Tag} {t.StartIndexResultText}-{t.EndIndexResultText} cells {t.StartCellIndex}-{t.EndCellIndex} '{t.ResultText}'"
            + string.Concat(t.Parameters.OrderBy(p => p.Key).Select(p => $" {p.Key}={p.Value}")));
        Assert.Equal((plain, tags), (withoutTags, string.Join("; ", found)));
    }

    /// <summary>Looked for one by one, the ends of these would take hours.</summary>
    [Theory]
    [InlineData("<a>", "")]
    [InlineData("<", "<")]
    public void Any_number_of_tags_may_be_left_open(string tag, string plain)
    {
        const int Count = 100_000;
        Assert.Empty(TagParseUtils.ParseTags(string.Concat(Enumerable.Repeat(tag, Count)), out var withoutTags));
        Assert.Equal(plain.Length * Count, withoutTags.Length);
    }

    [Fact]
    public void Letters_are_counted_and_words_put_in_rows()
    {
        Assert.Equal(['a', 'n'], PellorTextUtils.GetListMostEncounteredCharacters("Banana", 2));
        Assert.Equal(['a', 'b'], PellorTextUtils.GetListMostEncounteredCharacters("a-b a;b", 5));
        Assert.Equal(['n', 'b'], PellorTextUtils.GetListMostEncounteredCharacters("Banana", 5, ['a']));
        Assert.Equal("aa bb|cc", Rows("aa bb cc", 5));
        Assert.Equal("|abcdef|x", Rows("abcdef x", 5));
        Assert.Equal(["a\nb\n", "c\n"], PellorTextUtils.SplitMessage("a\nb\nc", 2));

        static string Rows(string text, int most) => string.Join("|", PellorTextUtils.GetWords(text, most).Select(row => string.Join(" ", row)));
    }
}
