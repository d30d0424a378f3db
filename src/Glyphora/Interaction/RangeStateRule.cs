/*
 * Describes one rule as observable state: a selector, a playback, a scope, a trigger, a priority
 * and a list of parameter changes, where an assigned part is handed on for listening and the rest
 * is only announced.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>Drives parameters of modifiers while the state of a range asks for it.</summary>
[Unfinished("only what can be checked in it")]
public sealed partial class RangeStateRule : RangeConfigurationObject
{
    /// <summary>
    /// Names both the old and the new part to ApplyConfigurationChildChange, which moves the
    /// listener from one to the other.
    /// </summary>
    [StateProperty(nameof(ApplyConfigurationChildChange))] RangeStateSelector? selector;
    [StateProperty(nameof(ApplyConfigurationChildChange))] RangeStatePlayback? playback = new InstantPlayback();
    [StateProperty(nameof(NotifyConfigurationChanged))] RangeRuleScope scope = RangeRuleScope.Entity;
    [StateProperty(nameof(NotifyConfigurationChanged))] RangeRuleEvent trigger;
    [StateProperty(nameof(NotifyConfigurationChanged))] int priority;
    [StateList(nameof(NotifyConfigurationChanged))] List<ParameterChange?>? changes;
}
