/*
 * Checks the clock of the machine against the system itself: its timestamps against the uptime
 * that Linux reports, and the local time of a host after a change of time zone. Both tests return
 * at once on other systems.
 */
using System.Globalization;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Tests.Loop;

public sealed class RealClockTests
{
    [Fact]
    public void Real_time_counts_the_sleep_of_the_machine()
    {
        // /proc/uptime exists on Linux; its first field is in seconds with a decimal point, hence
        // the invariant culture.
        if (!OperatingSystem.IsLinux()) return;
        // The system's own account of the time since it was switched on, sleep included.
        var uptime = double.Parse(File.ReadAllText("/proc/uptime").Split(' ')[0], CultureInfo.InvariantCulture);
        var clock = new RealClock();
        // The uptime was read first, so the clock should be slightly ahead. One that stood still
        // during sleep would be behind by the time slept.
        Assert.InRange(clock.GetTimestamp() / (double)clock.TimestampFrequency - uptime, -0.1, 10);
    }

    [Fact]
    public void Who_comes_back_to_the_game_after_a_flight_finds_it_in_the_new_time_zone()
    {
        if (!OperatingSystem.IsLinux()) return;
        var home = Environment.GetEnvironmentVariable("TZ");
        using var host = new GameHost(new RealClock());
        try
        {
            foreach (var (zone, hours) in ((string, int)[])[("Asia/Tokyo", 9), ("Pacific/Honolulu", -10)])
            {
                // The zone changes while the focus is away, and its return must bring the new one.
                // Neither zone has summer time, so the hours hold all year; rounding hides the
                // moment between the two readings.
                host.SetFocused(false);
                Environment.SetEnvironmentVariable("TZ", zone);
                host.SetFocused(true);
                Assert.Equal(hours, Math.Round((host.Time.LocalNow - host.Time.UtcNow).TotalHours));
            }
        }
        finally
        {
            // The variable and the cached zone belong to the whole process, so other tests would
            // see them; a null home removes the variable again.
            Environment.SetEnvironmentVariable("TZ", home);
            TimeZoneInfo.ClearCachedData();
        }
    }
}
