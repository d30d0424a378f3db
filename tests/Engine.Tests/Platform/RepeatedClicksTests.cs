using Zarnock.Engine.Platform;

namespace Zarnock.Engine.Tests.Platform;

public sealed class RepeatedClicksTests
{
    const int Touchpad = 11, Pointer = 2, Press = 4, Release = 5;

    [Fact]
    public void Of_a_click_that_is_told_twice_the_second_one_is_dropped()
    {
        var clicks = new RepeatedClicks();
        (int Device, int Kind, uint Time)[] told =
        [
            // Held back until two clicks were over, the last just as the clock began again.
            (Touchpad, Press, uint.MaxValue - 90), (Touchpad, Release, uint.MaxValue - 90), (Touchpad, Press, 5), (Touchpad, Release, 6),
            (Pointer, Press, uint.MaxValue - 90), (Pointer, Release, uint.MaxValue - 90), (Pointer, Press, 5), (Pointer, Release, 6),
            // Nothing was heard of these before.
            (Pointer, Press, 200), (Pointer, Release, 210),
        ];
        Assert.Equal([0, 1, 2, 3, 8, 9], told.Index().Where(e => !clicks.IsRepeat(e.Item.Device, Touchpad, e.Item.Kind, e.Item.Time)).Select(e => e.Index));
    }

    [Fact]
    public void Of_the_click_that_gives_the_focus_the_second_report_counts()
    {
        var clicks = new RepeatedClicks();
        clicks.IsRepeat(Touchpad, Touchpad, Press, 100, hasFocus: false);
        Assert.False(clicks.IsRepeat(Pointer, Touchpad, Press, 100));
        // Held for longer, so its end is told as usual.
        Assert.False(clicks.IsRepeat(Touchpad, Touchpad, Release, 200));
        Assert.True(clicks.IsRepeat(Pointer, Touchpad, Release, 200));
    }
}
