/*
 * Moves a rule's weight over time: up to 1 on entry, down to 0 on exit, and up and down again for
 * a trigger. The durations become 0 when reduced motion is preferred.
 */
namespace Halvane;

[TypeDescription("Parameter transition: duration, easing, scaled/unscaled/manual clock")]
public sealed partial class TransitionPlayback : RangeStatePlayback
{
    [NumberStateProperty(nameof(NotifyConfigurationChanged), Min = 0)] float enterDuration = 0.12f;
    [NumberStateProperty(nameof(NotifyConfigurationChanged), Min = 0)] float exitDuration = 0.1f;
    [StateProperty(nameof(NotifyConfigurationChanged))] Ease easing = Ease.Of(EasingType.CubicOut);
    [StateProperty(nameof(NotifyConfigurationChanged))] PlaybackClock clock = PlaybackClock.Unscaled;

    /// <summary>Off: a range that matches from the start shows the rule at once.</summary>
    [StateProperty(nameof(NotifyConfigurationChanged))] bool animateInitialMatch;

    /// <summary>
    /// Also takes no time on the instance's first evaluation unless animateInitialMatch is set:
    /// with 0.12 set, a range that matches at once gets 0, and a later match gets 0.12. The outputs
    /// are kept, as the rule stays in effect.
    /// </summary>
    public override void Enter(RangeRuleInstance instance, in RangeRuleContext context) => instance.TransitionTo(
        1, context.PrefersReducedMotion || context.IsInitialEvaluation && !animateInitialMatch ? 0 : enterDuration, easing, clock, release: false);

    /// <summary>
    /// Release is asked for, so the outputs stay bound during the fade and go at its end.
    /// </summary>
    public override void Exit(RangeRuleInstance instance, in RangeRuleContext context) =>
        instance.TransitionTo(0, context.PrefersReducedMotion ? 0 : exitDuration, easing, clock, release: true);

    /// <summary>
    /// One pulse holds both ways, since no Exit follows a trigger.
    /// </summary>
    public override void Trigger(RangeRuleInstance instance, in RangeRuleContext context) =>
        instance.TriggerPulse(context.PrefersReducedMotion ? 0 : enterDuration, context.PrefersReducedMotion ? 0 : exitDuration, easing, clock);
}
