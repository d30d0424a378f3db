/*
 * Tests layout blocks, which place paragraphs in boxes of their own instead of one below the
 * other. Columns is a small block owner that sets its frames side by side, and AddColumns
 * registers it for a range of characters. Most tests subscribe to Shaped before calling Lay, so
 * the blocks are added during layout, once the paragraphs exist. Lay then leaves lines, bounds and
 * blocks in the shared text for the checks.
 */
namespace Halvane.Tests;

public sealed class BlockTests : IDisposable
{
    readonly LaidText text = new();

    public void Dispose() => text.Dispose();

    /// <summary>Paragraphs side by side, each in a column as wide as its text, or narrower when there is no room.</summary>
    sealed class Columns : ILayoutBlockOwner
    {
        public void MeasureBlock(GlyphoraBuffers buffers, int blockIndex, out float minWidth, out float maxWidth)
        {
            (minWidth, maxWidth) = (0, 0);
            // Columns stand next to each other, so their widths add up, both the narrowest and the
            // widest.
            foreach (ref readonly var frame in FramesOf(buffers, blockIndex))
            {
                minWidth += frame.minContent;
                maxWidth += frame.maxContent;
            }
        }

        public void ArrangeBlock(GlyphoraBuffers buffers, int blockIndex, float availableWidth)
        {
            ref var block = ref buffers.layoutBlocks[blockIndex];
            // The block never grows beyond its text. When room is short, each frame shrinks in
            // proportion: contents of 300 and 100 in a width of 200 get 150 and 50. The division
            // needs the measured maximum width.
            block.width = Math.Min(availableWidth, block.maxWidth);
            var x = 0f;
            foreach (ref var frame in FramesOf(buffers, blockIndex))
            {
                (frame.x, frame.width) = (x, frame.maxContent * block.width / block.maxWidth);
                x += frame.width;
            }
        }

        public void PlaceBlock(GlyphoraBuffers buffers, int blockIndex, float fontSize)
        {
            ref var block = ref buffers.layoutBlocks[blockIndex];
            (block.height, block.baseline) = (0, buffers.layoutFrames[block.frameStart].firstBaseline);
            foreach (ref readonly var frame in FramesOf(buffers, blockIndex)) block.height = Math.Max(block.height, frame.contentHeight);
            // A second pass is needed, because the common height is known only after the tallest
            // frame has been seen.
            foreach (ref var frame in FramesOf(buffers, blockIndex)) frame.boxHeight = block.height;
        }

        /// <summary>
        /// Frames of a block lie next to each other in the buffer, and the span refers to that
        /// buffer, so writes through ref reach the layout.
        /// </summary>
        static Span<LayoutFrame> FramesOf(GlyphoraBuffers buffers, int block) =>
            buffers.layoutFrames.Span.Slice(buffers.layoutBlocks[block].frameStart, buffers.layoutBlocks[block].frameCount);
    }

    /// <summary>Puts the paragraphs of a range of characters side by side.</summary>
    void AddColumns(int start, int end)
    {
        var block = text.processor.AddBlock(new Columns(), start, end, null, rtl: false);
        // Loops over a copy, so calls to AddFrame can't disturb it. Ends are exclusive, and a
        // paragraph only partly in the range gets no frame.
        foreach (var paragraph in text.buffers.paragraphs.Span.ToArray())
            if (paragraph.cpStart >= start && paragraph.CpEnd <= end) text.processor.AddFrame(block, paragraph.cpStart, paragraph.CpEnd);
    }

    /// <summary>
    /// Takes the first line that begins with the word; the lines of text and buffer must share
    /// their indices. A missing word gives index -1 and throws.
    /// </summary>
    TextLine LineOf(string word) => text.buffers.lines.Span[Array.FindIndex(text.Lines, line => line.StartsWith(word))];

    [Fact]
    public void Frames_stand_side_by_side_between_the_lines()
    {
        // Positions 7 to 18 cover left and right with their line breaks, since before and its
        // break take the first seven characters.
        text.processor.Shaped.Subscribe(() => AddColumns(7, 18));
        text.Width = 2000;
        text.Lay("before\nleft\nright\nafter");

        var (before, left, right, after) = (LineOf("before"), LineOf("left"), LineOf("right"), LineOf("after"));
        Assert.Equal(left.baseline, right.baseline);
        Assert.Equal([0, text.GlyphsOf(1)[^1].right], [left.boxLeft, right.boxLeft], (a, b) => Math.Abs(a - b) < 0.1f);
        // A line stands as far from a box as from another line.
        Assert.Equal([140, 140], [left.baseline - before.baseline, after.baseline - right.baseline], (a, b) => Math.Abs(a - b) < 0.1f);
    }

    [Fact]
    public void Text_in_a_narrow_frame_is_wrapped_there()
    {
        text.processor.Shaped.Subscribe(() => AddColumns(0, 20));
        text.Width = 600;
        text.Lay("some words\nand more\nafter");
        // Lines are listed by paragraph, not by height, so both lines of the first column precede
        // those of the second.
        Assert.Equal(["some ", "words\n", "and ", "more\n", "after"], text.Lines);
        Assert.Equal(LineOf("some").baseline, LineOf("and").baseline);
        Assert.Equal(600, text.processor.LayoutBounds.Width, 0.1f);
    }

    [Theory]
    [InlineData(HorizontalAlignment.Start)]
    [InlineData(HorizontalAlignment.Center)]
    [InlineData(HorizontalAlignment.Right)]
    public void A_text_is_as_wide_as_the_boxes_in_it(HorizontalAlignment alignment)
    {
        text.processor.Shaped.Subscribe(() => AddColumns(0, 11));
        (text.Width, text.settings.layout.horizontalAlignment) = (2000, alignment);
        text.Lay("left\nright\nx");
        var (bounds, block) = (text.processor.LayoutBounds, text.buffers.layoutBlocks[0]);
        // The block's width is in glyph units and has to be scaled, while its left edge is
        // compared with the bounds as it stands.
        var width = block.width * text.buffers.GetGlyphScale(LaidText.Size);
        Assert.Equal(width, text.processor.ResultWidth, 0.1f);
        Assert.Equal([block.left, block.left + width], [bounds.XMin, bounds.XMax], (a, b) => Math.Abs(a - b) < 0.1f);
    }

    [Fact]
    public void Boxes_nest_also_when_one_is_all_that_another_holds()
    {
        text.processor.Shaped.Subscribe(() =>
        {
            // The outer block and its only frame come first, so the inner block over the same four
            // characters can find frame 0 as its parent. The outer one has no parent and reports
            // -1.
            var outer = text.processor.AddBlock(new Columns(), 0, 4, null, rtl: false);
            text.processor.AddFrame(outer, 0, 4);
            AddColumns(0, 4);
        });
        text.Lay("a\nb\nc");
        Assert.Equal([-1, 0], text.buffers.layoutBlocks.Span.ToArray().Select(block => block.parentFrame));
        Assert.Equal(LineOf("a").baseline, LineOf("b").baseline);
        Assert.Equal(140, LineOf("c").baseline - LineOf("b").baseline, 0.1f);
    }

    [Fact]
    public void Frames_must_be_whole_paragraphs_of_the_latest_box()
    {
        text.Lay("one\ntwo\nthree");
        Assert.Throws<ArgumentOutOfRangeException>(() => text.processor.AddBlock(new Columns(), 4, 99, null, false));
        var block = text.processor.AddBlock(new Columns(), 0, 8, null, false);
        // The first paragraph ends at 4 with its line break, so 0 to 3 is not whole; 4 to 13 is
        // whole but runs past the block's end at 8.
        Assert.Throws<InvalidOperationException>(() => text.processor.AddFrame(block, 0, 3));
        Assert.Throws<InvalidOperationException>(() => text.processor.AddFrame(block, 4, 13));
        text.processor.AddFrame(block, 0, 4);
        text.processor.AddBlock(new Columns(), 8, 13, null, false);
        // The range 4 to 8 would fit, but adding another block has closed this one to further
        // frames.
        Assert.Throws<InvalidOperationException>(() => text.processor.AddFrame(block, 4, 8));
    }
}
