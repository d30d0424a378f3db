namespace Halvane;

/// <summary>What a rule looks at and acts on as a whole.</summary>
public enum RangeRuleScope : byte
{
    /// <summary>Each piece of a range.</summary>
    Segment,

    /// <summary>The whole range.</summary>
    Entity,
}
