/*
 * Combines a list of child selectors into one answer. Both kinds go through AnyAnswers, which asks
 * the children in list order and stops at the first that gives the wanted answer: All looks for a
 * false, Any for a true. With no children, All therefore matches and Any doesn't.
 */
namespace Halvane;

/// <summary>Asks other selectors in turn, until one decides.</summary>
public abstract partial class CompoundRangeStateSelector : RangeStateSelector
{
    [StateList(nameof(ApplyBoundChildrenChange))] RangeStateSelector?[] selectors = [];

    private protected sealed override IReadOnlyList<RangeConfigurationObject?> ListedChildren => selectors;

    private protected bool AnyAnswers(bool answer, in RangeSignalReader signals, string name)
    {
        // A null child throws only when it is reached: if child 0 decides, a null child 1 goes
        // unnoticed.
        for (var i = 0; i < selectors.Length; i++)
            if ((selectors[i] ?? throw new InvalidOperationException($"{name} selector child {i} is null.")).Matches(signals) == answer) return true;
        return false;
    }
}

[TypeDescription("All: logical AND of child selectors")]
public sealed partial class AllRangeStateSelector : CompoundRangeStateSelector
{
    public override bool Matches(in RangeSignalReader signals) => !AnyAnswers(false, signals, "All");
}

[TypeDescription("Any: logical OR of child selectors")]
public sealed partial class AnyRangeStateSelector : CompoundRangeStateSelector
{
    public override bool Matches(in RangeSignalReader signals) => AnyAnswers(true, signals, "Any");
}
