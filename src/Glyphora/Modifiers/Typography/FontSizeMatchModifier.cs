namespace Halvane;

/// <summary>Scales the fonts of the whole text so that their letters look equally high.</summary>
[GenerateParameters]
public partial class FontSizeMatchModifier : BaseModifier
{
    [StateProperty(nameof(MarkTextDirty)), Parameter, Essential] FontNormalizeMetric metric = FontNormalizeMetric.XHeight;

    /// <summary>That height as a share of the font size; 0 takes it from the text's first font.</summary>
    [StateProperty(nameof(MarkTextDirty)), Parameter, Essential] float target;

    protected override void OnApply(in RangeApplyContext context) =>
        Owner!.FontProvider?.SetNormalization(Param.Metric.Resolve(this, context), Param.Target.Resolve(this, context));

    /// <summary>Also when the last of its ranges has left the text.</summary>
    protected override void OnDisable() =>
        Owner?.FontProvider?.SetNormalization(GlyphoraSettings.FontNormalizeMetric, GlyphoraSettings.FontNormalizeTarget);
}
