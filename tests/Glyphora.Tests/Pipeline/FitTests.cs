/*
 * Checks the search for the largest font size at which a text fits its box, and the glyph
 * adjustments and layout snapshots that go with fitting. Find runs the first pass and then
 * searches; Fits measures the text that was last passed to Find, so it must be called after it.
 */
namespace Halvane.Tests;

public sealed class FitTests : IDisposable
{
    const string Saying = "Some words of wisdom that somebody has said before, and that stand in a box of a given size.";

    readonly LaidText text = new();

    public void Dispose() => text.Dispose();

    float Find(string source, float width, float height, float min = 10, float max = 90, FitBudgets? budgets = null)
    {
        text.processor.InvalidateFirstPassData();
        text.processor.EnsureFirstPass(source, text.settings);
        return text.processor.FindOptimalFontSizeCore(min, max, width, height, text.settings, budgets ?? FitBudgets.Identity);
    }

    bool Fits(float size, float width, float height) => text.processor.MeasureFitHeight(size, width, text.settings, FitBudgets.Identity) <= height;

    [Theory]
    [InlineData(600, 200)]
    [InlineData(300, 300)]
    [InlineData(1000, 61)]
    [InlineData(200, 900)]
    [InlineData(5000, 40)]
    public void The_size_found_is_the_largest_that_fits(float width, float height)
    {
        var size = Find(Saying, width, height);
        Assert.InRange(size, 10, 90);
        Assert.True(Fits(size, width, height), $"{size} is too large.");
        // Half a percent more must already be too large, unless the search stopped at its upper
        // limit of 90.
        Assert.False(size < 90 && Fits(size * 1.005f, width, height), $"{size} could be larger.");
    }

    [Fact]
    public void There_is_a_least_and_a_largest_size()
    {
        Assert.Equal(10, Find(Saying, 100, 20));
        Assert.Equal(90, Find("short", 1000, 1000));
        // The least size wins in each doubtful case: when nothing fits, when it lies above the
        // largest size, and when the box has no width.
        Assert.Equal(50, Find(Saying, 100, 20, min: 50, max: 40));
        Assert.Equal(10, Find(Saying, 0, 20));
    }

    [Fact]
    public void No_word_is_cut_to_make_the_text_fit()
    {
        // The height is ample, so only the width of the one word limits the size.
        var size = Find("incomprehensibilities", 300, 1000);
        Assert.Equal(300, text.processor.UnbreakableWidth(size), 1f);
        text.processor.EnsureLines(300, size, true);
        Assert.Single(text.Lines);
        Assert.Equal(size, text.processor.WholeWordCap(300), 0.1f);
    }

    [Fact]
    public void Glyphs_are_moved_and_narrowed_and_put_back()
    {
        var advances = text.Lay("te\u0301st").buffers.shapedGlyphs.Span.ToArray().Select(glyph => glyph.advanceX).ToArray();
        text.processor.ApplyFitAdjustments(new(0.1f, 0.5f, 1));
        Assert.False(text.processor.HasValidPositionedGlyphs);
        foreach (var (before, now) in advances.Zip(text.buffers.shapedGlyphs.Span.ToArray()))
            Assert.Equal(before == 0 ? 0 : before * 0.5f + 10, now.advanceX);
        text.LayAgain();
        Assert.Equal(0.5f, text.buffers.glyphXScales[0]);

        text.processor.ResetFitAdjustments();
        Assert.Equal(advances, text.buffers.shapedGlyphs.Span.ToArray().Select(glyph => glyph.advanceX));
    }

    [Fact]
    public void Measuring_can_leave_the_layout_as_it_was()
    {
        text.Width = 600;
        var glyphs = text.Lay(Saying).buffers.positionedGlyphs.Span.ToArray();
        var snapshot = text.processor.SnapshotLayout();
        var size = text.processor.MeasureSizeCore(300, 20, true, false, new(0, 0.8f, 1));
        Assert.InRange(size.X, 150, 300);
        // A different count shows that measuring did overwrite the layout, so the restoring below
        // has something to undo.
        Assert.NotEqual(glyphs.Length, text.buffers.positionedGlyphs.count);
        text.processor.RestoreLayout(snapshot);
        Assert.Equal(glyphs, text.buffers.positionedGlyphs.Span.ToArray());
    }
}
