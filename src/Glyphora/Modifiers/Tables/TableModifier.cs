/*
 * Collects table cells while markup is applied and turns them into layout blocks once the text is
 * shaped. OnApply fills entries; OnShaped sorts them, groups them by table spec into TableBlocks
 * and declares these to the text processor. Later stages read the same list: line styling aligns
 * cells and captions, line height adds the caption's spacing, and the end of the main mesh pass
 * draws the rules. Disabling unsubscribes from the stages and empties the lists.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>Lays out the tables that a <see cref="TabularParseRule"/> finds: columns, rows, captions and the lines between them. Lengths are in em.</summary>
public sealed partial class TableModifier : StageModifier
{
    /// <summary>
    /// Limits how many different warnings are remembered, and so logged, by one modifier.
    /// </summary>
    const int MaxReportedWarnings = 64;
    const string NoRuleFont = "No font can render table rules.";

    /// <summary>Others may still align lines as they want.</summary>
    const int StyleOrder = -1000;

    [StateProperty(nameof(MarkTextDirty))] float ruleWidth = 0.04f;

    /// <summary>The space on each side of a cell whose column sets none.</summary>
    [StateProperty(nameof(MarkTextDirty))] float cellPadding = 0.6f;

    /// <summary>For columns that wrap and set none of their own.</summary>
    [StateProperty(nameof(MarkPositionsDirty))] HorizontalAlignment paragraphAlignment;

    /// <summary>Between a caption and its table.</summary>
    [StateProperty(nameof(MarkLayoutDirty))] float captionSpacing = 0.5f;

    /// <summary>
    /// OnShaped reads these without emptying them, so shaping again without a new apply rebuilds
    /// the same tables.
    /// </summary>
    readonly List<(TableCellSpec Cell, TextRange Range)> entries = [];

    /// <summary>In the order of the text.</summary>
    readonly List<TableBlock> tables = [];
    /// <summary>
    /// Finds the block of a spec while cells are grouped, so that cells of one table meet in one
    /// block even with another table nested between them.
    /// </summary>
    readonly Dictionary<TableSpec, TableBlock> tableOf = [];
    /// <summary>
    /// Disabling doesn't clear it, so a warning isn't logged again when the modifier is enabled
    /// later.
    /// </summary>
    readonly HashSet<string> reportedWarnings = [];

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        Listen(processor.Shaped, OnShaped);
        Listen(processor.OnResolveLineStyle, OnResolveLineStyle, StyleOrder);
        Listen(processor.OnCalculateLineHeight, OnCalculateLineHeight);
        Listen(generator.onMainPassComplete, OnMainPassComplete);
    }

    protected override void OnDisable()
    {
        // Unsubscribes first, so no stage is listened to once the lists are empty.
        base.OnDisable();
        Clear();
    }

    protected override void BeforeApply() => entries.Clear();

    protected override void OnApply(in RangeApplyContext context)
    {
        if (context.Payload.TryGet<TableCellSpec>(out var cell)) entries.Add((cell, context.Segment.Range));
    }

    void Clear()
    {
        entries.Clear();
        tables.Clear();
        tableOf.Clear();
    }

    void OnShaped()
    {
        tables.Clear();
        tableOf.Clear();
        // What begins at one place is in each other: the longer goes first.
        entries.Sort(static (a, b) => a.Range.start != b.Range.start ? a.Range.start.CompareTo(b.Range.start) : b.Range.length.CompareTo(a.Range.length));
        foreach (var (cell, range) in entries)
        {
            // A cell without a table has nothing to be grouped by.
            if (cell.table is not { } spec) continue;
            if (!tableOf.TryGetValue(spec, out var table))
            {
                tables.Add(tableOf[spec] = table = new(this, spec));
                ReportWarnings(spec);
            }
            table.Add(cell, range);
        }
        var hasAny = false;
        // The |= operator doesn't short-circuit, so each table is declared even after one has
        // succeeded.
        foreach (var table in tables) hasAny |= table.Declare(Owner!.TextProcessor!, Buffers!);
        // Rules are drawn with the underscore glyph, which the text itself may not contain.
        if (hasAny) Buffers!.RequestVirtualCodepoint(LineRenderHelper.UnderscoreCodepoint);
    }

    void ReportWarnings(TableSpec spec)
    {
        // With no warning list the comparison with null is false and the loop doesn't run.
        for (var i = 0; i < spec.warnings?.Count && reportedWarnings.Count < MaxReportedWarnings; i++)
            if (reportedWarnings.Add(spec.warnings[i])) Log.Warning($"Glyphora rendered a LaTeX table around {spec.warnings[i]}.", Owner);
    }

    void OnResolveLineStyle(ref LineStyleContext context)
    {
        // The unsigned comparison also turns away negative indices.
        if (tables.Count == 0 || (uint)context.lineIndex >= (uint)Buffers!.lines.count) return;
        var frame = Buffers.lines[context.lineIndex].frame;
        if (frame >= 0)
        {
            // The block may belong to another owner, or to another modifier's table, whose frame
            // numbers mean nothing here.
            if (Buffers.layoutBlocks[Buffers.layoutFrames[frame].block].owner is TableBlock owner && tables.Contains(owner))
                context.alignment = owner.AlignmentOf(frame);
            // A line within a frame is never tested as a caption, whether or not the frame is
            // ours.
            return;
        }
        foreach (var table in tables)
        {
            if (!table.HasCaption || !table.Caption.Contains(context.startCluster)) continue;
            // A caption that wraps keeps the alignment it had.
            if (IsOnOneLine(table.Caption, context.lineIndex)) context.alignment = HorizontalAlignment.Center;
            return;
        }
    }

    /// <summary>
    /// Judges by where the neighbouring lines start. For a caption from 10 to 30, a previous line
    /// at 4 and a next one at 30 give true; a next line at 22 means that the caption goes on.
    /// </summary>
    bool IsOnOneLine(TextRange caption, int line) =>
        (line == 0 || Buffers!.lines[line - 1].range.start < caption.start)
        && (line + 1 >= Buffers!.lines.count || Buffers.lines[line + 1].range.start >= caption.End);

    void OnCalculateLineHeight(ref LineHeightContext context)
    {
        foreach (var table in tables)
        {
            if (!table.HasCaption) continue;
            var (caption, spacing) = (table.Caption, captionSpacing * context.fontSize);
            // The caption comes after the table here, so the space goes on the line where the
            // caption starts. Otherwise it goes on the line that holds the caption's end. A
            // spacing of 0.5 at font size 40 gives 20.
            if (table.Start < caption.End)
            {
                if (context.startCluster <= caption.start && caption.start < context.endCluster)
                    Owner!.TextProcessor!.ReserveLineSpace(context.lineIndex, spacing, 0);
            }
            else if (context.startCluster < caption.End && caption.End <= context.endCluster) Owner!.TextProcessor!.AddLineGap(context.lineIndex, spacing);
        }
    }

    void OnMainPassComplete()
    {
        if (!tables.Exists(static table => table.HasRules) || Owner is not { MeshGenerator: { } generator, FontProvider: { } fonts } text) return;
        var fontId = fonts.FindFontForCodepoint((int)LineRenderHelper.UnderscoreCodepoint);
        // Glyph index 0 means that the font found can't draw the underscore after all.
        if (fonts.GetFont(fontId) is not { } font || font.GetGlyphIndexForUnicode(LineRenderHelper.UnderscoreCodepoint) == 0)
        {
            // Add is false from the second time on, so rebuilding the mesh doesn't repeat the
            // warning.
            if (reportedWarnings.Add(NoRuleFont)) Log.Warning(NoRuleFont, text);
            return;
        }
        var varHash = Buffers!.ResolveVarHash48(fontId, font);
        foreach (var table in tables)
            if (table.HasRules) table.DrawRules(generator, fonts, Buffers, Buffers.GetGlyphScale(text.CurrentFontSize), varHash);
    }
}
