using Zarnock.Engine;

namespace Halvane;

/// <summary>A rule at work on one range.</summary>
[Unfinished("only what orders its outputs")]
sealed class RangeRuleInstance(RangeStateRule definition, int declarationOrder)
{
    public RangeStateRule Definition { get; } = definition;

    /// <summary>The place among all rules of the text.</summary>
    public int DeclarationOrder { get; } = declarationOrder;
}
