namespace Halvane;

/// <summary>What can set a rule off for a moment.</summary>
public enum RangeRuleEvent : byte { None, Activated, ContextRequested }
