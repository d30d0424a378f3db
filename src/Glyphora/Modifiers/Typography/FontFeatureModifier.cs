namespace Halvane;

/// <summary>Switches OpenType features, as in "kern 0", "+tnum" or "salt=2". Where ranges overlap, their features add up.</summary>
[GenerateParameters]
public partial class FontFeatureModifier : BaseModifier
{
    [StateProperty(nameof(MarkTextDirty)), Parameter, Essential] string? features = "kern 0";

    protected override void OnApply(in RangeApplyContext context)
    {
        var range = context.Segment.Range;
        Buffers!.AddFontFeatures(range, FontFeatureRegistry.Register(Param.Features.Resolve(this, context)));
        // Where markup lists several, the parameter has only the first.
        var listed = context.Parameters.GetReader();
        listed.Next(out _);
        while (listed.Next(out var other)) Buffers.AddFontFeatures(range, FontFeatureRegistry.Register(other.ToString()));
    }
}
