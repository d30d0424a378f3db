namespace Halvane;

/// <summary>For rules that look at whole ranges: the pieces of a range don't know that it was revealed.</summary>
[TypeDescription("Spoiler: entity is concealed")]
public sealed partial class SpoilerConcealedRangeStateSelector : RangeStateSelector
{
    public override bool Matches(in RangeSignalReader signals) => !signals.Get(SpoilerModifier.RevealedSignal);
}
