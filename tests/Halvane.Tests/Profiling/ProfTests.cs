/*
 * Runs the profiler through a live capture, then feeds hand-made trees to the code that corrects
 * and writes captures. The live test depends on call order: zones count only between BeginCapture
 * and EndCapture, and results are read after the buffers are released. The other tests build
 * ProfCapture nodes directly, so their ticks and bytes are exact and the expected numbers can be
 * worked out by hand.
 */
using System.Text.Json;

namespace Halvane.Tests.Profiling;

public sealed class ProfTests
{
    [Fact]
    public void Sums_zones_by_their_place_in_the_tree()
    {
        Prof.Enter("nobody listens");
        Prof.Exit();
        Prof.BeginCapture();
        Prof.SampleAlloc = false; // Counts from the next capture on.
        // An exit with no open zone must leave the tree's position alone, or the zones below would
        // hang in the wrong place.
        Prof.Exit();
        for (var i = 0; i < 3; i++)
        {
            using (Prof.Scope("outer"))
            {
                using (Prof.Scope("inner")) GC.KeepAlive(new byte[10_000]);
            }
        }
        // The same name at the root is a zone of its own, with 1 call against the 3 under "outer".
        Prof.Enter("inner");
        Prof.Exit();
        Prof.Count(ProfRegistry.Id("things"), 5);
        var other = new Thread(() =>
        {
            // The thread ends with this zone open; its call still counts, but no first-call bytes
            // are recorded.
            Prof.Enter("cut off");
            Prof.Count(ProfRegistry.Id("things"), 2);
        });
        other.Start();
        // Joining first makes sure the other thread has recorded everything before the capture
        // ends.
        other.Join();
        Prof.SampleFrame();
        var capture = Prof.EndCapture();
        Prof.SampleAlloc = true;
        Assert.True(capture.AllocAvailable);
        Prof.Enter("too late");
        // The capture is read after this, so it has to own its data and not lean on the buffers.
        Prof.ReleaseCaptureBuffers();

        var here = capture.Threads.Single(thread => thread.ThreadId == Environment.CurrentManagedThreadId);
        Assert.Equal([("inner", 1L), ("outer", 3L)], here.Root.Children.Select(zone => (zone.Name, zone.Calls)).Order());
        var outer = here.Root.Children.Single(zone => zone.Name == "outer");
        var inner = Assert.Single(outer.Children);
        Assert.Equal(3, inner.Calls);
        // Three arrays of 10,000 bytes plus their headers; FirstBytes covers only the first of
        // them.
        Assert.InRange(inner.SelfBytes, 30_000, 31_000);
        Assert.InRange(inner.FirstBytes, 10_000, 11_000);
        Assert.InRange(outer.SelfBytes, 0, 1_000);
        Assert.InRange(outer.SelfTicks, 0, outer.TotalTicks);
        Assert.Equal([new("things", 5)], here.Counters);

        var cutOff = capture.Threads.Single(thread => thread != here);
        Assert.Equal(("cut off", 1L, 0L), (cutOff.Root.Children[0].Name, cutOff.Root.Children[0].Calls, cutOff.Root.Children[0].FirstBytes));
        Assert.Single(capture.Frames);
        Assert.All(capture.CounterTracks, track => Assert.Single(track.Values));
        Assert.True(ProfCounters.TryGetCurrentValue("GC Used Memory", out var used) && used > 0);
    }

    [Fact]
    public void Takes_off_what_measuring_cost()
    {
        var root = new ProfCapture.Node("<root>");
        var zone = root.Child("zone");
        zone.Add(new(0, 0, 0), new(1000, 0, 0), complete: true);
        var child = zone.Child("child");
        for (var i = 0; i < 3; i++) child.Add(new(0, 0, 0), new(200, 0, 0), complete: true);
        for (var i = 0; i < 2; i++) child.Child("leaf").Add(new(0, 5, 0), new(0, 0, 0), complete: true);
        root.Finish(overhead: 10);
        // Overhead is 10 ticks a call. The total loses it for all 5 calls below the zone, 1000 -
        // 50 = 950; self time loses the child's 600 ticks and its 3 calls, 1000 - 600 - 30 = 370.
        // The leaf's reading falls from 5 to 0, and its bytes stop at 0 instead of going negative.
        Assert.Equal((950, 370, 0), (zone.TotalTicks, zone.SelfTicks, child.Children[0].TotalBytes));
    }

    [Fact]
    public void Is_written_for_people_for_browsers_and_to_be_read_again()
    {
        var capture = new ProfCapture
        {
            TicksPerMs = 1000,
            Frames = { new(2, 100) },
            CounterTracks = { new("draws", [3, 9, 4]), new("none", []) },
            Threads =
            {
                new()
                {
                    ThreadId = 7, ThreadName = "main\n", Counters = { new("things", 5) },
                    Root = new("")
                    {
                        Children = { new("a") { Calls = 2, TotalTicks = 3000, SelfTicks = 1000, Children = { new("b") { TotalTicks = 2000 } } } },
                    },
                },
            },
        };
        Assert.Equal(capture.ToText(), ProfCapture.FromJson(capture.ToJson()).ToText());
        var text = capture.ToText().ReplaceLineEndings("\n");
        Assert.Contains("     3.000      1.000          2           0           0           0  a\n", text);
        Assert.Contains("  · b\n  counter things = 5\n\nframes: 1 | total 2.00 ms | peak 2.00 ms | alloc 100 B\ntrack draws: last 4, peak 9\ntrack none: last 0, peak 0\n", text);
        // Null, missing members, an empty thread and an empty frame are each refused while
        // reading, not filled with defaults.
        string[] parts = ["null", "{}", """{ "ticksPerMs": 1, "threads": [{}] }""", """{ "ticksPerMs": 1, "threads": [], "frames": [{}] }"""];
        foreach (var part in parts) Assert.Throws<JsonException>(() => ProfCapture.FromJson(part));

        using var trace = JsonDocument.Parse(capture.ToChromeTrace());
        var events = trace.RootElement.GetProperty("traceEvents").EnumerateArray()
            .Select(ev => $"{ev.GetProperty("ph")} {ev.GetProperty("name")} {(ev.TryGetProperty("ts", out var time) ? time.GetDouble() : -1)}");
        // At 1000 ticks per ms a tick is one microsecond, the unit of trace timestamps. Child b
        // starts with its parent, and the empty track adds no event; -1 marks an event without a
        // time.
        Assert.Equal(["M thread_name -1", "B a 0", "B b 0", "E b 2000", "E a 3000", "C draws 0", "C draws 2000", "C draws 3000"], events);
    }
}
