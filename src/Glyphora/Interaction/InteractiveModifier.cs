namespace Halvane;

[GenerateParameters, TypeGroup("Interactive"), TypeDescription("Makes ranges interactive and passes their value to event handlers.")]
public partial class InteractiveModifier : InteractiveModifierBase
{
    /// <summary>For ranges that bring none.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] string? value;

    protected override void OnApply(in RangeApplyContext context) => AddRange(context, context.PrimaryValue ?? Param.Value.Resolve(this, context));
}
