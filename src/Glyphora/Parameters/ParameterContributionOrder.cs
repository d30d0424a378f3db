namespace Halvane;

/// <summary>The place of a share among those in the same parameter: the greater one counts later, on top of the others.</summary>
/// <param name="Priority">Of the rule, or as the code asked for.</param>
/// <param name="Declaration">Grows with each rule and each share that code takes.</param>
/// <param name="Change">The place of the change in its rule.</param>
readonly record struct ParameterContributionOrder(int Priority, int Declaration, int Change = 0) : IComparable<ParameterContributionOrder>
{
    public int CompareTo(ParameterContributionOrder other) =>
        (Priority, Declaration, Change).CompareTo((other.Priority, other.Declaration, other.Change));
}
