namespace Halvane;

/// <summary>A table as a box in the text: its cells are the frames, and their places come from its geometry.</summary>
sealed class TableBlock(TableModifier modifier, TableSpec table) : ILayoutBlockOwner
{
    /// <summary>A cell with its text, and where the paragraphs of it end.</summary>
    readonly record struct Cell(TableCellSpec Spec, int Start, int End, int FrameEnd);

    readonly TableGeometry geometry = new();
    readonly List<Cell> cells = [];

    /// <summary>Meshes of several texts are made at once, so they can't share it.</summary>
    readonly List<TableRuleLine> lines = [];
    int block = -1, firstFrame, frameCount;
    bool isRtl;

    /// <summary>The text has it as a table.</summary>
    public bool IsDeclared => block >= 0;
    public int Start => cells[0].Start;

    /// <summary>The code points of the first caption; empty without one.</summary>
    public TextRange Caption { get; private set; }
    public bool HasCaption => IsDeclared && Caption.length > 0;
    public bool HasRules => IsDeclared && (table.horizontalRules.Length > 0 || Array.Exists(table.verticalRules, static rule => rule.count > 0)
        || cells.Exists(static cell => cell.Spec is { spanSpec: not null } spec && spec.spanLeftRule.count + spec.spanRightRule.count > 0));

    public void Add(TableCellSpec cell, TextRange range)
    {
        if (!cell.isCaption) cells.Add(new(cell, range.start, range.End, 0));
        else if (Caption.length == 0) Caption = range;
    }

    /// <summary>Tells the text of the table. False when its cells aren't whole paragraphs one after the other: then it stays ordinary text.</summary>
    public bool Declare(TextProcessor processor, GlyphoraBuffers buffers)
    {
        if (cells.Count == 0) return false;
        frameCount = 0;
        for (var i = 0; i < cells.Count; i++)
        {
            var cell = cells[i];
            if (cell.Start >= buffers.codepoints.count)
            {
                // The last cell may be empty and have no paragraph of its own, but the empty line at the end of the text.
                if (i == 0 || i < cells.Count - 1 || cell.Start < cell.End) return false;
                cells[i] = cell with { FrameEnd = cell.End };
                frameCount++;
                break;
            }
            // A table in the cell may end with an empty cell, and that with a paragraph of its own.
            var endsEmpty = cell.End < buffers.codepoints.count && processor.IsParagraphStart(cell.End);
            var last = processor.ParagraphAt(endsEmpty ? cell.End : Math.Max(cell.Start, cell.End - 1));
            if (!processor.IsParagraphStart(cell.Start) || last < processor.ParagraphAt(cell.Start)) return false;
            var end = buffers.paragraphs[last].CpEnd;
            if (i + 1 < cells.Count && cells[i + 1].Start != end) return false;
            cells[i] = cell with { FrameEnd = end };
            frameCount++;
        }
        if (frameCount == 0) return false;

        geometry.Begin(table, modifier.RuleWidth, modifier.CellPadding);
        isRtl = (buffers.paragraphs[processor.ParagraphAt(Start)].baseLevel & 1) != 0;
        block = processor.AddBlock(this, Start, cells[frameCount - 1].FrameEnd, table.placement, isRtl);
        for (var i = 0; i < cells.Count; i++)
        {
            geometry.AddCell(cells[i].Spec);
            if (i >= frameCount) continue;
            var frame = processor.AddFrame(block, cells[i].Start, cells[i].FrameEnd);
            if (i == 0) firstFrame = frame;
            geometry.Cells[i].hasContent = true;
        }
        return true;
    }

    public HorizontalAlignment AlignmentOf(int frame) => geometry.AlignmentOf(cells[frame - firstFrame].Spec, modifier.ParagraphAlignment);

    public void MeasureBlock(GlyphoraBuffers buffers, int blockIndex, out float minWidth, out float maxWidth)
    {
        var boxes = geometry.Cells;
        var frames = buffers.layoutFrames.Span.Slice(firstFrame, frameCount);
        for (var i = 0; i < frameCount; i++) (boxes[i].minContent, boxes[i].maxContent) = (frames[i].minContent, frames[i].maxContent);
        geometry.Measure(buffers.shapingFontSize, out minWidth, out maxWidth);
    }

    public void ArrangeBlock(GlyphoraBuffers buffers, int blockIndex, float availableWidth)
    {
        geometry.Arrange(buffers.shapingFontSize, availableWidth, isRtl);
        buffers.layoutBlocks[blockIndex].width = geometry.Width;
        for (var i = 0; i < frameCount; i++)
        {
            ref var frame = ref buffers.layoutFrames[firstFrame + i];
            (frame.x, frame.width) = (geometry.Cells[i].x, geometry.Cells[i].width);
        }
    }

    public void PlaceBlock(GlyphoraBuffers buffers, int blockIndex, float fontSize)
    {
        var boxes = geometry.Cells;
        var frames = buffers.layoutFrames.Span.Slice(firstFrame, frameCount);
        for (var i = 0; i < frameCount; i++) (boxes[i].contentHeight, boxes[i].firstBaseline) = (frames[i].contentHeight, frames[i].firstBaseline);
        modifier.Owner!.FontProvider!.GetLineMetrics(fontSize, out _, out _, out var lineHeight);
        geometry.Place(fontSize, lineHeight);
        for (var i = 0; i < frameCount; i++) (frames[i].y, frames[i].boxY, frames[i].boxHeight) = (boxes[i].y, boxes[i].boxY, boxes[i].boxHeight);
        ref var own = ref buffers.layoutBlocks[blockIndex];
        (own.height, own.baseline) = (geometry.Height, geometry.Baseline);
    }

    /// <param name="generator">The text's mesh.</param>
    /// <param name="fonts">Its fonts.</param>
    /// <param name="buffers">The text as it is laid out.</param>
    /// <param name="scale">From the size at which the text was shaped to the one at which it is shown.</param>
    /// <param name="varHash">The instance of the font that has the lines.</param>
    public void DrawRules(GlyphoraMeshGenerator generator, GlyphoraFontProvider fonts, GlyphoraBuffers buffers, float scale, long varHash)
    {
        ref readonly var own = ref buffers.layoutBlocks[block];
        var (left, top) = (own.left + generator.offsetX, generator.offsetY - own.top);
        var cluster = cells[0].FrameEnd - 1;
        geometry.CollectRules(buffers.shapingFontSize, isRtl, lines);
        foreach (var line in lines)
        {
            // Sharp lines are whole pixels thick and begin on one.
            var thickness = Math.Max(1, MathF.Round(line.IsVertical ? line.Thickness * scale : line.Thickness));
            if (line.IsVertical)
            {
                var x = generator.SnapX(line.Across * scale + left - thickness / 2, 1) + thickness / 2;
                LineRenderHelper.DrawVerticalSemanticLine(
                    generator, fonts, x, generator.SnapY(top - line.Start, 1), generator.SnapY(top - line.End, 1), cluster, varHash, thickness);
            }
            else LineRenderHelper.DrawSemanticLine(
                generator, fonts, generator.SnapX(line.Start * scale + left, 1), generator.SnapX(line.End * scale + left, 1),
                generator.SnapY(top - line.Across, 1) - thickness / 2, cluster, varHash, thickness);
        }
    }
}
