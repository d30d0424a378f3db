/*
 * Checks how words are broken into rows. Each takes its length and one column more, so two of
 * "four" need 10. A word that is too long gets its own row, and a forced break at 3 comes after
 * three letters.
 */
using Zarnock.Game.Board;

namespace Zarnock.Game.Tests.Board;

public sealed class FieldRowsTests
{
    [Theory]
    [InlineData("four four four", 10, "four four|four")]
    [InlineData("four four", 9, "four|four")]
    [InlineData("seventy on", 5, "seventy|on")]
    [InlineData("a to be", 0, "a|to|be")]
    [InlineData("a  to", 6, "a  to")]
    [InlineData("a to be or", 20, "a to|be or", 3)]
    [InlineData("a to", 20, "a to", 3)]
    public void Words_fill_rows_with_a_column_after_each(string text, int columns, string rows, params int[] forced) =>
        Assert.Equal(rows, string.Join('|', DefaultFieldGenerator.CalculateRows(text.Split(' '), columns, forced).Select(row => string.Join(' ', row))));
}
