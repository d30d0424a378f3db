/*
 * Keeps the height and line widths of each block, estimated from its text until a measurement
 * arrives. Sums and positions come from the trees in heights and widths, while layoutState and
 * measuredLines run parallel to the blocks. SetBlockMeasured puts a measurement in. After an edit,
 * UpdateBlockIndexes adjusts single entries where the blocks stayed the same, and RebuildIndexes
 * refills the values and builds the trees anew where they didn't.
 */
namespace Halvane;

partial class Rope
{
    /// <summary>
    /// Estimated has to be the zero value, because InsertBlocks clears the entries of new blocks.
    /// Approximate covers inexact measurements and those scaled after an edit.
    /// </summary>
    enum LayoutState : byte { Estimated, Exact, Approximate }

    readonly Fenwick<double> heights = new();
    readonly LineWidthIndex widths = new();
    LayoutState[] layoutState = new LayoutState[StartCapacity];

    /// <summary>How many lines begin in each block that was measured.</summary>
    int[] measuredLines = new int[StartCapacity];
    LayoutEstimate estimate = new();

    /// <summary>Blocks measured exactly.</summary>
    public int MeasuredBlockCount { get; private set; }

    public double TotalHeight => heights.Total;

    /// <summary>The widest line of the whole text.</summary>
    public float ContentWidth => (float)widths.Max;

    public bool IsBlockExact(int block) => layoutState[block] == LayoutState.Exact;
    public double BlockTop(int block) => heights.Prefix(block);
    public double BlockHeight(int block) => heights[block];
    public double BlockWidth(int block) => widths[block];

    /// <summary>How far the line that the block begins with has come before it.</summary>
    public double BlockLeftInParagraph(int block) => widths.LineStart(block);

    /// <summary>How many lines begin in a block.</summary>
    internal int BlockLines(int block) => layoutState[block] == LayoutState.Estimated ? EstimatedLines(block) : measuredLines[block];

    /// <summary>Grows when blocks may have more lines, or fewer.</summary>
    internal int LinesRevision { get; private set; }

    /// <summary>
    /// The limit keeps the answer a valid block for a y below the text.
    /// </summary>
    public int BlockAtY(double y) => Math.Min(heights.Find(y), blockCount - 1);

    /// <summary>Forgets all measurements.</summary>
    public void ResetLayout(LayoutEstimate newEstimate)
    {
        estimate = newEstimate;
        RebuildIndexes(keepMeasured: false);
    }

    /// <summary>Estimates again what isn't measured yet.</summary>
    public void RefineEstimate(LayoutEstimate newEstimate)
    {
        estimate = newEstimate;
        LinesRevision++;
        for (var i = 0; i < blockCount; i++)
            if (layoutState[i] == LayoutState.Estimated) UpdateEstimate(i);
    }

    /// <summary>
    /// Without a line count the estimated one is used, and the single width stands for the first,
    /// last and widest line.
    /// </summary>
    public void SetBlockMeasured(int block, float height, float width, bool exact) =>
        SetBlockMeasured(block, height, BlockWidths(blocks[block], width), EstimatedLines(block), exact);

    /// <summary>An approximate measurement never takes the place of an exact one.</summary>
    internal void SetBlockMeasured(int block, float height, in LineWidthSummary summary, int lines, bool exact)
    {
        if (IsBlockExact(block) && !exact) return;
        // BlockLines has to be asked before the state and the count change, as it depends on both.
        if (BlockLines(block) != lines) LinesRevision++;
        measuredLines[block] = lines;
        heights.Set(block, height);
        widths.Set(block, summary);
        // Compares with the old state, so a block measured exactly twice counts once.
        if (exact && !IsBlockExact(block)) MeasuredBlockCount++;
        layoutState[block] = exact ? LayoutState.Exact : LayoutState.Approximate;
    }

    void ResetLayoutState(int block)
    {
        // Callers pass the block after an edited one, which may not exist. Only the state changes
        // here: the sizes stay stale until UpdateEstimate or RebuildIndexes replaces them.
        if (block >= blockCount) return;
        if (IsBlockExact(block)) MeasuredBlockCount--;
        layoutState[block] = LayoutState.Estimated;
    }

    void RebuildIndexes(bool keepMeasured)
    {
        LinesRevision++;
        RawValues.EnsureCapacity(ref layoutState, blockCount);
        RawValues.EnsureCapacity(ref measuredLines, blockCount);
        chars.EnsureValueCapacity(blockCount);
        codepoints.EnsureValueCapacity(blockCount);
        separators.EnsureValueCapacity(blockCount);
        heights.EnsureValueCapacity(blockCount);
        widths.EnsureValueCapacity(blockCount);

        // Counted anew in the loop, whatever was added or subtracted before.
        MeasuredBlockCount = 0;
        for (var i = 0; i < blockCount; i++)
        {
            chars.SetRaw(i, blocks[i].CharCount);
            codepoints.SetRaw(i, blocks[i].CodepointCount);
            separators.SetRaw(i, blocks[i].SeparatorCount);
            if (!keepMeasured) layoutState[i] = LayoutState.Estimated;
            // Measured blocks are skipped: their raw sizes moved along when blocks were inserted
            // or removed, and only the trees above them need building.
            if (layoutState[i] == LayoutState.Estimated)
            {
                heights.SetRaw(i, EstimatedHeight(i));
                widths.SetRaw(i, EstimatedWidths(i));
            }
            else if (IsBlockExact(i)) MeasuredBlockCount++;
        }
        chars.Rebuild(blockCount);
        codepoints.Rebuild(blockCount);
        separators.Rebuild(blockCount);
        heights.Rebuild(blockCount);
        widths.Rebuild(blockCount);
    }

    /// <summary>The text of a block was edited, and no other block.</summary>
    void UpdateBlockIndexes(int index)
    {
        // The indexes still hold the counts from before the edit, so both differences must be
        // taken ahead of the Set calls.
        var addedLines = blocks[index].SeparatorCount - separators[index];
        // With 80 code points per line, 170 more make 2 wrapped lines; the larger change of the
        // two wins, so one added separator gives way to them. Without wrapping the divisor is
        // infinite and the result 0.
        var wrappedLines = (int)((blocks[index].CodepointCount - codepoints[index]) / Math.Max(1, estimate.codepointsPerLine));
        if (Math.Abs(wrappedLines) > Math.Abs(addedLines)) addedLines = wrappedLines;
        chars.Set(index, blocks[index].CharCount);
        codepoints.Set(index, blocks[index].CodepointCount);
        separators.Set(index, blocks[index].SeparatorCount);
        UpdateSize(index, addedLines);
        // The next block's text is unchanged, but its first line may go on from this one.
        if (index + 1 < blockCount) UpdateSize(index + 1, 0);
    }

    /// <summary>
    /// Until a block that was measured is laid out again, its lines are as high as they were. By an estimate the text might be shorter meanwhile, and what is seen at
    /// its end would move.
    /// </summary>
    void UpdateSize(int index, int addedLines)
    {
        var lines = measuredLines[index];
        // Scaling needs a measured count above zero before and after, and some text; otherwise the
        // block falls back to its estimate.
        if (layoutState[index] == LayoutState.Estimated || lines == 0 || lines + addedLines <= 0 || blocks[index].IsEmpty)
        {
            ResetLayoutState(index);
            UpdateEstimate(index);
            return;
        }
        if (IsBlockExact(index)) MeasuredBlockCount--;
        layoutState[index] = LayoutState.Approximate;
        measuredLines[index] += addedLines;
        // Keeps the height per line: 5 lines of 100 in all become 120 when one is added. The new
        // count is already stored, so the old one comes from the local.
        heights.Set(index, heights[index] * measuredLines[index] / lines);
        widths.Set(index, EstimatedWidths(index));
    }

    void UpdateEstimate(int index)
    {
        heights.Set(index, EstimatedHeight(index));
        widths.Set(index, EstimatedWidths(index));
    }

    bool IsWrapping => float.IsFinite(estimate.codepointsPerLine);

    double EstimatedHeight(int index) => EstimatedLines(index) * estimate.lineHeight;

    /// <summary>A line counts where it begins.</summary>
    int EstimatedLines(int index)
    {
        var block = blocks[index];
        // A first line that goes on from the block before isn't counted: 3 separators with text
        // after the last make 4 lines, of which 3 begin here. An empty text still has one line.
        var lines = index == 0 && block.IsEmpty ? 1 : Math.Max(0, LinesIn(block) - (BlockStartsParagraph(index) ? 0 : 1));
        // When wrapping, 1000 code points at 80 per line need at least 13 lines. The check for
        // zero guards the division.
        if (IsWrapping && estimate.codepointsPerLine > 0)
            lines = Math.Max(lines, (int)Math.Ceiling(block.CodepointCount / estimate.codepointsPerLine));
        return lines;
    }

    LineWidthSummary EstimatedWidths(int index)
    {
        var block = blocks[index];
        // Takes the average line for the widest: 300 code points with 2 separators and text after
        // them give 100 per line, or 40 if lines wrap there.
        var perLine = (float)block.CodepointCount / (block.SeparatorCount > 0 ? LinesIn(block) : 1);
        if (IsWrapping) perLine = Math.Min(perLine, estimate.codepointsPerLine);
        return BlockWidths(block, perLine * estimate.codepointWidth);
    }

    /// <summary>
    /// Text after the last separator is a line of its own: "a\nb" and "a\nb\n" both have 2.
    /// </summary>
    static int LinesIn(TextBlock block) => block.SeparatorCount + (block.EndsWithSeparator ? 0 : 1);

    /// <summary>
    /// Wrapping counts as a break, so Join carries no width through a whole block. Without
    /// wrapping, three blocks of 500 with no separator join into one line of 1500.
    /// </summary>
    LineWidthSummary BlockWidths(TextBlock block, double width) => new()
    {
        first = width,
        last = block.EndsWithSeparator ? 0 : width,
        max = width,
        hasBreak = block.SeparatorCount > 0 || IsWrapping,
    };
}
