using System.Globalization;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Tests.Loop;

public sealed class RealClockTests
{
    [Fact]
    public void Real_time_counts_the_sleep_of_the_machine()
    {
        if (!OperatingSystem.IsLinux()) return;
        // The system's own account of the time since it was switched on, sleep included.
        var uptime = double.Parse(File.ReadAllText("/proc/uptime").Split(' ')[0], CultureInfo.InvariantCulture);
        var clock = new RealClock();
        Assert.InRange(clock.GetTimestamp() / (double)clock.TimestampFrequency - uptime, -0.1, 10);
    }
}
