/*
 * Pins the order in which RankLetters returns the letters of a text, given how often they occur
 * and a percentile.
 */
using Zarnock.Game.Events.Fireworks;

namespace Zarnock.Game.Tests.Events;

public sealed class FireworksLettersTests
{
    /// <summary>
    /// In the first text A to E occur 5 to 1 times: 0.5 starts at C, goes down to D, then up to B
    /// and A.
    /// </summary>
    [Theory]
    [InlineData("AAAAA BBBB CCC DD E", 1f, "ABCD")]
    [InlineData("AAAAA BBBB CCC DD E", 0.5f, "CDBA")]
    [InlineData("AAAAA BBBB CCC DD E", 0f, "DCBA")]
    [InlineData("AAAA BBB CC", 0.5f, "BC")]
    [InlineData("AAAAAAA BBBBBB CCCCC DDDD EEE FF", 0.9f, "ABCDEF")]
    [InlineData("A B C", 0.5f, "")]
    [InlineData("", 7f, "")]
    public void Letters_are_tried_from_the_percentile_downwards_and_then_upwards_but_never_a_single_one(string text, float percentile, string expected) =>
        Assert.Equal(expected, string.Concat(FireworksBoosterController.RankLetters(text, needed: 2, percentile)), ignoreCase: true);
}
