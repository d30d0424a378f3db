/*
 * Checks how a message is broken into lines for the screen: at most 70 characters each, none
 * empty.
 */
using Zarnock.Engine.Platform;

namespace Zarnock.Engine.Tests.Platform;

public sealed class DesktopPlatformTests
{
    [Fact]
    public void A_long_message_stays_on_the_screen()
    {
        var lines = DesktopPlatform.BreakLines($"Nothing can be drawn (no GL). {SdlGraphicsContext.Remedy}").Split('\n');
        Assert.All(lines, static line => Assert.InRange(line.Length, 1, 70));
        // Joined with spaces the remedy must read as before, so breaks may only take the place of
        // spaces.
        Assert.EndsWith(SdlGraphicsContext.Remedy, string.Join(' ', lines));
        Assert.Equal("Two lines,\nas they were", DesktopPlatform.BreakLines("Two lines,\nas they were"));
    }
}
