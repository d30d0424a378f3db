namespace Halvane;

/// <summary>Says which way all paragraphs of the text read.</summary>
[GenerateParameters]
public partial class DirectionModifier : StageModifier
{
    [StateProperty(nameof(MarkTextDirty)), Parameter, Essential] TextDirection direction = TextDirection.Auto;

    /// <summary>The direction of the range that was applied last, until the pass has taken it.</summary>
    TextDirection? resolved;

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        resolved = null;
        Listen(processor.ConfigureSettings, OnConfigure);
    }

    protected override void OnApply(in RangeApplyContext context) => resolved = Param.Direction.Resolve(this, context);

    void OnConfigure(ref TextProcessSettings settings) => (settings.baseDirection, resolved) = (resolved ?? direction, null);
}
