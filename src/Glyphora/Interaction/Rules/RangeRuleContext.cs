namespace Halvane;

/// <summary>What a rule is being looked at for.</summary>
/// <param name="Signals">Those of the rule's range.</param>
/// <param name="Interaction">Null when the text or a signal was changed by code.</param>
/// <param name="PrefersReducedMotion">Nothing is to take time.</param>
/// <param name="IsInitialEvaluation">The range is new to the rule.</param>
public readonly record struct RangeRuleContext(RangeSignalReader Signals, RangeInteraction? Interaction, bool PrefersReducedMotion, bool IsInitialEvaluation);

public delegate void RangeRuleLifecycleHandler(RangeRuleInstance instance, in RangeRuleContext context);
