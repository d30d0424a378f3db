namespace Halvane;

[GenerateParameters, TypeGroup("Interactive"), TypeDescription("Makes ranges interactive and passes their value to event handlers.")]
public partial class InteractiveModifier : InteractiveModifierBase
{
    /// <summary>
    /// For ranges that bring none. In a tag it may be a sentence, commas and all: «&lt;tip="Cast in Bergen, 1902"&gt;». Only right before a number, which would be the
    /// <see cref="InteractiveModifierBase.InteractionPriority"/>, a comma is written \,.
    /// </summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] string? value;

    protected override void OnApply(in RangeApplyContext context)
    {
        var range = context.WithParameters(context.Parameters.WithCommasInText());
        AddRange(range, range.PrimaryValue ?? Param.Value.Resolve(this, range));
    }
}
