namespace Halvane;

/// <summary>Shows text in capitals, one for each letter. The text itself stays as it is.</summary>
public class UppercaseModifier : BaseModifier
{
    protected override void OnApply(in RangeApplyContext context)
    {
        var range = context.Segment.Range;
        foreach (ref var letter in Buffers!.codepoints.Span.Slice(range.start, range.length)) letter = UnicodeData.GetSimpleUppercase(letter);
    }
}
