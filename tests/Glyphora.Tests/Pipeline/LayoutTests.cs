/*
 * Checks where lines and glyphs end up: alignment, reading order, justification, the distance of
 * baselines and the trimming of the box. Each test sets text.settings, calls Lay, and reads the
 * buffers. LayAgain is enough when only the layout settings changed, since it keeps the shaped
 * glyphs. Margins turns a line into the free room on its two sides, which most alignment checks
 * build on.
 */
namespace Halvane.Tests;

public sealed class LayoutTests : IDisposable
{
    const string Shalom = "\u05E9\u05DC\u05D5\u05DD";

    readonly LaidText text = new();

    public LayoutTests() => text.Width = 1000;

    public void Dispose() => text.Dispose();

    /// <summary>How much of the box is free on both sides of a line.</summary>
    (int Left, int Right) Margins(int line)
    {
        // White space is left out, as a space at the end of a line would otherwise count as part
        // of it. The glyphs come from left to right, so the first and last ones give the edges.
        var glyphs = text.GlyphsOf(line).Where(glyph => text.buffers.codepoints[glyph.cluster] > ' ').ToArray();
        return ((int)MathF.Round(glyphs[0].left), (int)MathF.Round(text.Width - glyphs[^1].right));
    }

    [Theory]
    [InlineData(HorizontalAlignment.Start, 0, 1)]
    [InlineData(HorizontalAlignment.End, 1, 0)]
    [InlineData(HorizontalAlignment.Left, 0, 0)]
    [InlineData(HorizontalAlignment.Right, 1, 1)]
    [InlineData(HorizontalAlignment.Center, 0.5f, 0.5f)]
    [InlineData(HorizontalAlignment.Justify, 0, 1)]
    public void Lines_are_aligned_by_their_direction(HorizontalAlignment alignment, float leftToRight, float rightToLeft)
    {
        text.settings.layout.horizontalAlignment = alignment;
        text.Lay($"word\n{Shalom}");
        // The share is the part of the free room that lies to the left: with 600 pixels free, 0.5
        // puts 300 there. Justify acts like Start here, because each line is the last of its
        // paragraph.
        foreach (var (line, share) in new[] { (0, leftToRight), (1, rightToLeft) })
        {
            var (left, right) = Margins(line);
            Assert.Equal((left + right) * share, left, 1f);
        }
    }

    [Fact]
    public void Words_of_two_directions_stand_in_the_order_they_are_read()
    {
        Assert.Equal([0, 1, 2, 6, 5, 4, 3, 7, 8], text.Lay($"to {Shalom} b").ClustersOf(0));
        // The line runs from right to left, but the digits keep their own order, so 5 and 6 stand
        // leftmost in that order, followed by the space and the word from its end to its start.
        Assert.Equal([5, 6, 4, 3, 2, 1, 0], text.Lay($"{Shalom} 12").ClustersOf(0));
    }

    [Fact]
    public void Glyphs_that_are_placed_again_stay_where_they_are()
    {
        (text.Width, text.settings.layout.horizontalAlignment) = (450, HorizontalAlignment.Right);
        // The space that ends the first line takes the line's direction, not that of the words around it.
        var right = text.Lay($"to {Shalom} {Shalom}").GlyphsOf(0).Max(glyph => glyph.right);
        text.processor.ForceReposition();
        Assert.Equal(right, text.GlyphsOf(0).Max(glyph => glyph.right), 0.01f);
    }

    [Fact]
    public void Justified_lines_fill_their_box_but_for_the_last_one()
    {
        text.settings.layout.horizontalAlignment = HorizontalAlignment.Justify;
        text.Lay("Words that fill more than a line of the box.");
        Assert.Equal((0, 0), Margins(0));
        Assert.Equal(HorizontalAlignment.Start, text.buffers.lines.Span[^1].alignment);
        Assert.NotEqual(0, Margins(text.buffers.lines.count - 1).Right);

        text.settings.layout.lastLineAlignment = LastLineAlignment.Justify;
        text.LayAgain();
        Assert.Equal((0, 0), Margins(text.buffers.lines.count - 1));

        // Without spaces the characters move apart, and glyphs are stretched only as far as is allowed.
        text.settings.layout.justifyGlyphScaleMax = 1.1f;
        text.Lay("fill");
        Assert.Equal((0, 0), Margins(0));
        Assert.Equal(1.1f, text.buffers.glyphXScales[0], 0.001f);

        // A line that is too long gives up of its spaces first, and then of its glyphs.
        (text.Width, text.settings.enableWordWrap, text.settings.layout.justifyGlyphScaleMin) = (2000, false, 0.98f);
        var natural = text.Lay("a word").buffers.lines[0].width;
        // The box is 0.2 × 26 + 2 = 7.2 pixels narrower than the line, more than its space gives
        // up, so the glyphs have to shrink too, but not below the 0.98 allowed.
        text.Width = natural - 0.2f * 26 - 2;
        text.Lay("a word");
        Assert.InRange(text.buffers.glyphXScales[0], 0.98f, 0.995f);
    }

    [Theory]
    [InlineData(LeadingDistribution.HalfLeading, 150)]
    [InlineData(LeadingDistribution.LeadingAbove, 200)]
    [InlineData(LeadingDistribution.LeadingBelow, 100)]
    public void Baselines_stand_apart_by_the_heights_of_their_lines(LeadingDistribution distribution, float expected)
    {
        (text.settings.layout.leadingDistribution, text.settings.layout.lineHeightScale) = (distribution, 1);
        PooledArrayAttribute<float>? sizes = null;
        text.buffers.PrepareAttribute(ref sizes, AttributeKeys.Size);
        // The range covers the second break and "cd", so the last line is twice as high: 200
        // against 100. Half of each makes 150, all of the space above makes 200, all of it below
        // makes 100.
        text.processor.Parsed.Subscribe(() => sizes!.FillRange(new(3, 3), 2));
        text.Lay("a\nb\ncd");
        var lines = text.buffers.lines.Span.ToArray();
        Assert.Equal(100, lines[1].baseline - lines[0].baseline, 0.01f);
        Assert.Equal(expected, lines[2].baseline - lines[1].baseline, 0.01f);

        text.processor.OnCalculateLineHeight.Subscribe((ref LineHeightContext context) =>
        {
            if (context.lineIndex != 1) return;
            text.processor.ReserveLineSpace(1, over: 5, under: 0);
            text.processor.AddLineGap(0, 3);
        });
        text.Lay("a\nb\ncd");
        // 100 for the line, 5 reserved above it and a gap of 3 after the line before make 108.
        Assert.Equal(108, text.buffers.lines[1].baseline - text.buffers.lines[0].baseline, 0.01f);
    }

    [Fact]
    public void The_box_is_trimmed_to_the_letters_and_placed_in_the_height()
    {
        // A reference, so that the changes below reach the settings of the text and not a copy.
        ref var layout = ref text.settings.layout;
        layout.maxHeight = 500;
        (layout.overEdge, layout.underEdge) = (TextOverEdge.CapHeight, TextUnderEdge.Baseline);
        text.Lay("H");
        var capHeight = text.processor.ResultHeight;
        Assert.InRange(capHeight, 65, 75);
        // With the top edge at the capitals, the baseline lies exactly their height below the top
        // of the box.
        Assert.Equal(capHeight, text.buffers.lines[0].baseline, 0.01f);

        layout.verticalAlignment = VerticalAlignment.Bottom;
        text.LayAgain();
        Assert.Equal(500, text.buffers.lines[0].baseline, 0.01f);

        // In the middle it is the capitals that are centred, not the room that the font keeps around them.
        (layout.verticalAlignment, layout.overEdge, layout.underEdge) = (VerticalAlignment.Middle, TextOverEdge.Ascent, TextUnderEdge.Descent);
        text.LayAgain();
        // With capitals 70 pixels high, the baseline would lie at 250 + 35 = 285, and the letter
        // reach from 215 to 285 around the middle.
        Assert.Equal(250 + capHeight / 2, text.buffers.lines[0].baseline, 0.01f);
    }
}
