namespace Halvane;

/// <summary>Shows text in small letters, one for each capital. The text itself stays as it is.</summary>
public class LowercaseModifier : BaseModifier
{
    protected override void OnApply(in RangeApplyContext context)
    {
        var range = context.Segment.Range;
        foreach (ref var letter in Buffers!.codepoints.Span.Slice(range.start, range.length)) letter = UnicodeData.GetSimpleLowercase(letter);
    }
}
