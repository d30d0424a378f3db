namespace Halvane;

/// <summary>Has a say in where lines end: it gets each of its ranges once the text is shaped.</summary>
public abstract class RangeCollectingModifier : RangeListModifier<TextRange>
{
    protected virtual bool AllowEmptyRange => false;

    private protected abstract void ApplyRange(GlyphoraBuffers buffers, TextRange range);

    private protected sealed override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator) => Listen(processor.Shaped, OnShaped);

    protected override void OnApply(in RangeApplyContext context)
    {
        var range = Buffers!.Clip(context.Segment.Range);
        if (range.start == context.Segment.Range.start && (range.length > 0 || AllowEmptyRange)) ranges.Add(range);
    }

    void OnShaped()
    {
        foreach (var range in ranges.Span) ApplyRange(Buffers!, range);
    }
}
