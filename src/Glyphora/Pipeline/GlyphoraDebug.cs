/*
 * Keeps process-wide counters of pipeline work and, for each thread, the number of profiler zones
 * it has open. Callers hand a counter field by reference to Increment or TrackLargest, which write
 * only while Enabled and CountersEnabled are both true. GetReport joins the counters with memory
 * figures from the font classes, and LogReport sends that text to the log. BeginSample and
 * EndSample must pair up on one thread; a depth read before a callback lets RestoreSampleDepth
 * close what the callback left open.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>Counts what texts cost, for whoever looks for the reason of a slow frame. Changes nothing in what is drawn.</summary>
public static class GlyphoraDebug
{
    /// <summary>
    /// Each thread starts at 0 and sees only its own depth, so no locking is needed.
    /// </summary>
    [ThreadStatic] static int sampleDepth;

    public static bool Enabled;
    public static bool ProfilerEnabled;
    public static bool CountersEnabled = true;

    public static int TextProcessor_EnsureShapingCount, TextProcessor_DoFullShapingCount;
    public static int Buffers_RentCount;
    public static int Bidi_ProcessCount;
    public static int SystemFont_RequestHitCount, SystemFont_DeferredRequestCount, SystemFont_PlatformBatchCount, SystemFont_PlatformSingleCount;
    public static int SystemFont_SourceHitCount, SystemFont_SourceLoadCount;

    /// <summary>How many samples the calling thread has open.</summary>
    public static int SampleDepth => sampleDepth;

    public static void Increment(ref int counter)
    {
        // Atomic, as several threads may count at once and a plain ++ could lose some.
        if (Enabled && CountersEnabled) Interlocked.Increment(ref counter);
    }

    /// <summary>Raises the counter to the value, and never lowers it.</summary>
    public static void TrackLargest(ref int current, int value)
    {
        if (!Enabled || !CountersEnabled) return;
        for (var seen = Volatile.Read(ref current); seen < value;)
        {
            // Writes only if the counter still holds what was seen. With 5 seen and 9 to store,
            // another thread may have put 7 there: 7 comes back, and the loop tries again from 7.
            // Had it put 12, the loop would end and leave 12.
            var before = Interlocked.CompareExchange(ref current, value, seen);
            if (before == seen) return;
            seen = before;
        }
    }

    /// <summary>
    /// Leaves the switches and the sample depth alone, since zones may still be open.
    /// </summary>
    public static void ResetAllCounters()
    {
        TextProcessor_EnsureShapingCount = TextProcessor_DoFullShapingCount = Buffers_RentCount = Bidi_ProcessCount = 0;
        SystemFont_RequestHitCount = SystemFont_DeferredRequestCount = SystemFont_PlatformBatchCount = SystemFont_PlatformSingleCount = 0;
        SystemFont_SourceHitCount = SystemFont_SourceLoadCount = 0;
    }

    /// <summary>Opens a zone of the profiler on this thread, which must end it too.</summary>
    public static void BeginSample(string name)
    {
        Prof.Enter(name);
        // Counted only after the zone was entered, so an Enter that throws leaves the depth as it
        // was.
        sampleDepth++;
    }

    public static void EndSample()
    {
        if (sampleDepth > 0) sampleDepth--;
        Prof.Exit();
    }

    /// <summary>Ends the samples that a failed callback left open.</summary>
    public static void RestoreSampleDepth(int depth)
    {
        while (sampleDepth > Math.Max(depth, 0)) EndSample();
    }

    public static string GetReport()
    {
        // Asked for at each report, so ResetAllCounters does not set these figures to zero.
        var fonts = SystemFont.MemoryStats;
        var variations = GlyphoraFontProvider.VariationMemoryStats;
        return $"""
            === Glyphora Debug Report ===

                TextProcessor:
                  EnsureShaping calls: {TextProcessor_EnsureShapingCount}
                  DoFullShaping calls: {TextProcessor_DoFullShapingCount}

                Buffers:
                  Rent calls: {Buffers_RentCount}

                BidiEngine:
                  Process calls: {Bidi_ProcessCount}

                SystemFont:
                  Request hits: {SystemFont_RequestHitCount}
                  Deferred requests: {SystemFont_DeferredRequestCount}
                  Platform batches: {SystemFont_PlatformBatchCount}
                  Platform single resolves: {SystemFont_PlatformSingleCount}
                  Source hits: {SystemFont_SourceHitCount}
                  Source loads: {SystemFont_SourceLoadCount}
                  Sources: {fonts.SourceCount} ({fonts.ActiveSourceCount} active)
                  Requests: {fonts.RequestCount}
                  Retained files: {fonts.ByteEntryCount} ({fonts.RetainedByteCount} bytes)
                  Variations: {variations.RegistrationCount} ({variations.ActiveRegistrationCount} active)

            """ + "    ";
    }

    public static void LogReport() => Log.Info(GetReport());
}
