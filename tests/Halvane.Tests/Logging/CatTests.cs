/*
 * Checks which zone and general messages reach the log, using LogCatcher to collect them.
 */
#define HALVANE_DEBUG
using Zarnock.Engine;

namespace Halvane.Tests.Logging;

public sealed class CatTests
{
    [Fact]
    public void Zones_can_be_silenced_but_not_their_errors()
    {
        using var log = new LogCatcher();
        var zone = new CatZone(CatZoneRegistry.Register("Test zone"));
        zone.Meow("heard");
        // The zone was registered as "Test zone", so this also shows that names are matched
        // without regard to case.
        CatZoneRegistry.SetEnabled("TEST ZONE", false);
        zone.Meow("silent");
        zone.MeowError("error");
        Cat.MeowWarnFormat("{0} {1}", "general", 1.5);
        CatZoneRegistry.MuteAll = true;
        Cat.Meow("silent too");
        // The mute is static and would outlast this test if it weren't lifted.
        CatZoneRegistry.MuteAll = false;
        Assert.Equal(
            [(LogSeverity.Log, "heard"), (LogSeverity.Error, "error"), (LogSeverity.Warning, "general 1.5")],
            log.Entries.Select(entry => (entry.Severity, entry.Message)));
        Assert.False(CatZoneRegistry.IsEnabled(-1));
        Assert.Contains("Test zone", CatZoneRegistry.KnownNames());
    }

    [Fact]
    public void Once_means_until_the_text_changes()
    {
        using var log = new LogCatcher();
        // Only the last text under a key is remembered: 1, 1, 2, 2, 1 logs 1, 2, 1. Another key
        // has its own memory, which adds the fourth entry.
        foreach (var value in (int[])[1, 1, 2, 2, 1]) Cat.MeowOnce("key", "value {0}", value);
        Cat.MeowOnce("other key", "value {0}", 1);
        Assert.Equal(["value 1", "value 2", "value 1", "value 1"], log.Entries.Select(entry => entry.Message));
    }
}
