namespace Halvane;

/// <summary>Carries out one change of a rule while the rule is in effect.</summary>
interface IRangeRuleOutput
{
    /// <summary>False once the modifier has left the text.</summary>
    bool IsOf(GlyphoraBase text);

    /// <summary>The rule concerns exactly these ranges now.</summary>
    void ReconcileTargets(IReadOnlyList<InteractiveRange> targets);

    /// <summary>How far the rule is in effect, from 0 to 1.</summary>
    void SetWeight(float value);

    void Release();
}
