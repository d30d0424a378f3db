namespace Halvane;

/// <summary>Chooses where the box of the whole text begins and ends: at the capitals and the baseline, for one.</summary>
[GenerateParameters]
public partial class TextBoxTrimModifier : StageModifier
{
    [StateProperty(nameof(MarkLayoutDirty)), Parameter, Essential] TextOverEdge overEdge;
    [StateProperty(nameof(MarkLayoutDirty)), Parameter, Essential] TextUnderEdge underEdge;

    // The edges of the range that was applied last.
    TextOverEdge over;
    TextUnderEdge under;

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        (over, under) = (overEdge, underEdge);
        Listen(processor.ConfigureSettings, OnConfigure);
    }

    protected override void OnApply(in RangeApplyContext context) =>
        (over, under) = (Param.OverEdge.Resolve(this, context), Param.UnderEdge.Resolve(this, context));

    void OnConfigure(ref TextProcessSettings settings) => (settings.layout.overEdge, settings.layout.underEdge) = (over, under);
}
