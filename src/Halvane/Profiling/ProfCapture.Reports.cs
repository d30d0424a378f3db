/*
 * Turns a capture into a text table or into trace JSON without changing it. Both walk each
 * thread's tree from the children of Root, a parent before its children, and convert ticks with
 * the capture's own TicksPerMs, so a loaded capture keeps the clock rate it was recorded with.
 * Frames and counter tracks come after the threads; the trace pairs them by index to place the
 * counters in time.
 */
using System.Text;
using System.Text.Json;

namespace Halvane;

public sealed partial class ProfCapture
{
    /// <summary>A table for people.</summary>
    public string ToText()
    {
        var text = new StringBuilder();
        // Ticks / ticks per ms * 1000 gives microseconds: 5 ticks at 10000 per ms are 0.5 us.
        Line($"capture: {Threads.Count} thread(s) | alloc: {(AllocAvailable ? "on" : "off (time only)")}"
            + $" | subtracted overhead/call: {OverheadTicksPerCall / TicksPerMs * 1000:F3} us");
        foreach (var thread in Threads)
        {
            Line("");
            Line($"== {thread.ThreadName} (#{thread.ThreadId}) ==");
            Line("  total ms    self ms      calls      self B     total B  1st call B  name");
            foreach (var zone in thread.Root.Children) Write(zone, 0);
            foreach (var counter in thread.Counters) Line($"  counter {counter.Name} = {counter.Value}");
        }
        // Max throws on an empty list.
        if (Frames.Count > 0)
        {
            Line("");
            Line($"frames: {Frames.Count} | total {Frames.Sum(frame => frame.Ms):F2} ms | peak {Frames.Max(frame => frame.Ms):F2} ms"
                + $" | alloc {Frames.Sum(frame => Math.Max(frame.Bytes, 0))} B");
        }
        // The appended 0 lets Max work on an empty track and keeps the peak from falling below 0.
        foreach (var track in CounterTracks) Line($"track {track.Name}: last {track.Values.LastOrDefault()}, peak {track.Values.Append(0).Max()}");
        return text.ToString();

        void Write(Node zone, int depth)
        {
            Line($"{zone.TotalMs(TicksPerMs),10:F3}{zone.SelfMs(TicksPerMs),11:F3}{zone.Calls,11}{zone.SelfBytes,12}{zone.TotalBytes,12}"
                + $"{zone.FirstBytes,12}  {string.Concat(Enumerable.Repeat("· ", depth))}{zone.Name}");
            foreach (var child in zone.Children) Write(child, depth + 1);
        }

        void Line(string line) => text.AppendLine(line);
    }

    /// <summary>
    /// Trace events, which browsers show on a time line. It is laid out from the sums: each zone once, one after the other.
    /// </summary>
    public string ToChromeTrace()
    {
        var events = new List<TraceEvent>();
        foreach (var thread in Threads)
        {
            events.Add(new("M", "thread_name", thread.ThreadId, Args: new(Name: thread.ThreadName)));
            AddZones(thread.Root, thread.ThreadId, 0);
        }
        // In microseconds. Sample i stands where frame i starts: frames of 16 and 17 ms put the
        // first samples at 0 and 16000. A sample without a frame takes 1 ms.
        var time = 0.0;
        for (var i = 0; i < (CounterTracks.Count > 0 ? CounterTracks.Max(track => track.Values.Count) : 0); i++)
        {
            foreach (var track in CounterTracks)
                if (i < track.Values.Count) events.Add(new("C", track.Name, 0, time, new(V: track.Values[i])));
            time += 1000 * (i < Frames.Count ? Frames[i].Ms : 1);
        }
        return JsonSerializer.Serialize(new Trace("ms", events), json.Trace);

        void AddZones(Node parent, int thread, double start)
        {
            foreach (var zone in parent.Children)
            {
                // Begin and end events must nest. A zone of 5 ms with children of 2 and 1 ms spans
                // 0 to 5000, the children 0 to 2000 and 2000 to 3000; what is left is the zone's
                // own time. The recursion moves its own copy of start.
                events.Add(new("B", zone.Name, thread, start, new(Calls: zone.Calls, SelfBytes: zone.SelfBytes, TotalBytes: zone.TotalBytes)));
                AddZones(zone, thread, start);
                start += 1000 * zone.TotalMs(TicksPerMs);
                events.Add(new("E", zone.Name, thread, start));
            }
        }
    }

    // The names are those of the trace format.
    sealed record Trace(string DisplayTimeUnit, List<TraceEvent> TraceEvents);

    /// <summary>
    /// The serializer's Web defaults write Ph as ph, and nulls are left out, so an event carries
    /// only the fields it was given.
    /// </summary>
    sealed record TraceEvent(string Ph, string Name, int Tid, double? Ts = null, TraceArguments? Args = null, int Pid = 1);

    sealed record TraceArguments(string? Name = null, long? Calls = null, long? SelfBytes = null, long? TotalBytes = null, long? V = null);

    public void SaveChromeTrace(string path) => File.WriteAllText(path, ToChromeTrace());
}
