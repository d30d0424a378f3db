namespace Halvane;

/// <summary>Leaves room between the paragraphs that its ranges touch and their neighbours. Of several ranges the widest gap holds.</summary>
[GenerateParameters]
public partial class ParagraphSpacingModifier : RangeListModifier<ParagraphSpacingModifier.Range>
{
    [StateProperty(nameof(MarkLayoutDirty)), Parameter, Unit("px|%|em"), Essential] UnitValue after;
    [StateProperty(nameof(MarkLayoutDirty)), Parameter, Unit("px|%|em"), Essential] UnitValue before;

    public readonly record struct Range(TextRange Text, UnitValue After, UnitValue Before);

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator) =>
        Listen(processor.OnCalculateLineHeight, OnCalculateLineHeight);

    protected override void OnApply(in RangeApplyContext context) =>
        ranges.Add(new(context.LineRange, Param.After.Resolve(this, context), Param.Before.Resolve(this, context)));

    void OnCalculateLineHeight(ref LineHeightContext line)
    {
        var paragraphs = Buffers!.paragraphs.Span;
        // A line holds several paragraphs where the ends between them are hidden.
        for (var i = Processor.ParagraphAt(line.startCluster); (uint)i < paragraphs.Length && paragraphs[i].cpStart < line.endCluster; i++)
        {
            if (i < paragraphs.Length - 1 && paragraphs[i].CpEnd <= line.endCluster)
                Processor.AddLineGap(line.lineIndex, Widest(paragraphs[i], line.fontSize, isAfter: true));
            if (i > 0 && line.lineIndex > 0 && paragraphs[i].cpStart >= line.startCluster)
                Processor.AddLineGap(line.lineIndex - 1, Widest(paragraphs[i], line.fontSize, isAfter: false));
        }
        // The empty line at the end is where the next paragraph is about to be typed.
        if (line.startCluster == Buffers.codepoints.count && line.lineIndex > 0)
            Processor.AddLineGap(line.lineIndex - 1,
                Widest(paragraphs[^1], line.fontSize, isAfter: true) + Widest(new() { cpStart = line.startCluster }, line.fontSize, isAfter: false));
    }

    float Widest(in Paragraph paragraph, float fontSize, bool isAfter)
    {
        float? widest = null;
        foreach (var range in ranges.Span)
        {
            var gap = isAfter ? range.After : range.Before;
            if (gap.value == 0 || !range.Text.Overlaps(paragraph.cpStart, paragraph.CpEnd)) continue;
            widest = Math.Max(widest ?? float.NegativeInfinity, gap.unit == UnitKind.Percent ? gap.value / 100 * fontSize : gap.ResolvePx(fontSize));
        }
        return widest ?? 0;
    }
}
