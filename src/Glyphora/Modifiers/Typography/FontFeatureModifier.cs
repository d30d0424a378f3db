namespace Halvane;

/// <summary>Switches OpenType features, as in "kern 0", "+tnum" or "salt=2". Where ranges overlap, their features add up.</summary>
[GenerateParameters]
public partial class FontFeatureModifier : BaseModifier
{
    [StateProperty(nameof(MarkTextDirty)), Parameter, Essential] string? features = "kern 0";

    protected override void OnApply(in RangeApplyContext context)
    {
        var wanted = Param.Features.Resolve(this, context);
        if (!string.IsNullOrWhiteSpace(wanted)) Buffers!.AddFontFeatures(context.Segment.Range, FontFeatureRegistry.Register(wanted));
    }
}
