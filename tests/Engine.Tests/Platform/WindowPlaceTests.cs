/*
 * Checks that a window place survives the way from text to value and back, that malformed text
 * throws, and that a place counts as fitting just while enough of it lies on the screen.
 */
using Zarnock.Engine.Platform;

namespace Zarnock.Engine.Tests.Platform;

public sealed class WindowPlaceTests
{
    [Theory]
    [InlineData("-300 20 459 993")]
    [InlineData("0 0 459 993 maximized full-screen")]
    public void A_place_is_read_as_it_was_written(string text) => Assert.Equal(text, WindowPlace.Parse(text).ToText());

    [Theory]
    [InlineData("")]
    [InlineData("1 2 3")]
    [InlineData("1 2 0 500")]
    public void What_is_no_place_is_refused(string text) => Assert.ThrowsAny<Exception>(() => WindowPlace.Parse(text));

    /// <summary>
    /// The window is 459 wide: 259 columns show at x -200, which is enough, but 219 at -240 are
    /// not.
    /// </summary>
    [Theory]
    [InlineData(731, 40, true)]
    [InlineData(-200, 0, true)]
    [InlineData(-240, 0, false)]
    [InlineData(1900, 40, false)]
    [InlineData(731, -10, false)]
    public void A_window_must_be_within_reach_on_the_screens_of_today(int x, int y, bool fits) => Assert.Equal(fits, new WindowPlace(x, y, 459, 993).FitsInto(0, 0, 1920, 1080));
}
