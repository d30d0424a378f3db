/*
 * Checks the debug counters, the report made from them and the depth of open samples, all of them
 * static, which is why Dispose switches counting off and resets the counters after each test.
 */
namespace Halvane.Tests;

public sealed class GlyphoraDebugTests : IDisposable
{
    public void Dispose()
    {
        GlyphoraDebug.Enabled = false;
        GlyphoraDebug.ResetAllCounters();
    }

    [Fact]
    public void The_report_tells_what_texts_did_while_counting_was_on()
    {
        using var text = new LaidText();
        text.Lay("Not counted");
        GlyphoraDebug.Enabled = true;
        text.Lay("One\nTwo").LayAgain();
        text.processor.EnsureFirstPass("One\nTwo", text.settings);
        var report = GlyphoraDebug.GetReport().Split('\n');
        Assert.Equal(("=== Glyphora Debug Report ===", "", "    TextProcessor:", "    "), (report[0], report[1], report[2], report[^1]));
        // Lay and the direct call make two requests for shaping, but the second finds the pass
        // still valid, so only one shapes. Lay itself ends in LayAgain, which gives the two
        // Process calls.
        Assert.Equal(["      EnsureShaping calls: 2", "      DoFullShaping calls: 1"], report[3..5]);
        Assert.Contains("      Process calls: 2", report);
    }

    [Fact]
    public void The_largest_value_stays()
    {
        GlyphoraDebug.Enabled = true;
        var largest = 0;
        Parallel.For(0, 1000, i => GlyphoraDebug.TrackLargest(ref largest, i));
        Assert.Equal(999, largest);
    }

    [Fact]
    public void Samples_that_a_callback_left_open_are_ended()
    {
        GlyphoraDebug.EndSample();
        var depth = GlyphoraDebug.SampleDepth;
        for (var i = 0; i < 3; i++) GlyphoraDebug.BeginSample("Sample");
        GlyphoraDebug.RestoreSampleDepth(2);
        Assert.Equal((0, 2), (depth, GlyphoraDebug.SampleDepth));
        // Ending a sample when none is open, or restoring a negative depth, leaves the depth at 0.
        GlyphoraDebug.RestoreSampleDepth(-1);
        Assert.Equal(0, GlyphoraDebug.SampleDepth);
    }
}
