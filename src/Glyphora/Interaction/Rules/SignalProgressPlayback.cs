/*
 * Makes a rule's weight follow a progress signal. Enter takes a first sample or a fixed weight,
 * Update maps the signal from the input range to the output range, and Exit fades to zero and
 * releases the outputs.
 */
namespace Halvane;

[TypeDescription("Signal progress: map long-press/loading/drag/voice progress to rule weight")]
public sealed partial class SignalProgressPlayback : RangeStatePlayback
{
    [StateProperty(nameof(NotifyConfigurationChanged))] BuiltInScalarSignal signal;

    // Two values of the signal, and the weights that belong to them.
    [StateProperty(nameof(NotifyConfigurationChanged))] float inputMin;
    /// <summary>
    /// May lie below inputMin, which turns the direction round: from 1 to 0, a signal of 0.25 gives
    /// a share of 0.75.
    /// </summary>
    [StateProperty(nameof(NotifyConfigurationChanged))] float inputMax = 1;
    [NumberStateProperty(nameof(NotifyConfigurationChanged), Clamp01 = true)] float outputMin;
    [NumberStateProperty(nameof(NotifyConfigurationChanged), Clamp01 = true)] float outputMax = 1;

    /// <summary>Off: the rule begins with <see cref="EnterWeight"/>, until the signal changes.</summary>
    [StateProperty(nameof(NotifyConfigurationChanged))] bool sampleOnEnter = true;
    [NumberStateProperty(nameof(NotifyConfigurationChanged), Clamp01 = true)] float enterWeight = 1;
    [NumberStateProperty(nameof(NotifyConfigurationChanged), Min = 0)] float exitDuration;
    [StateProperty(nameof(NotifyConfigurationChanged))] Ease exitEasing = Ease.Of(EasingType.CubicOut);
    [StateProperty(nameof(NotifyConfigurationChanged))] PlaybackClock exitClock = PlaybackClock.Unscaled;

    public override void Enter(RangeRuleInstance instance, in RangeRuleContext context)
    {
        // Off suits a signal that is still 0 on entry, where sampling would show only outputMin.
        if (sampleOnEnter) Update(instance, context);
        else instance.SetWeight(enterWeight);
    }

    public override void Update(RangeRuleInstance instance, in RangeRuleContext context)
    {
        // With input 0.2 to 0.8 and output 0.4 to 1, a signal of 0.5 gives a share of 0.5 and a
        // weight of 0.7.
        var share = (context.Signals.Get(RangeSignals.Of(signal)) - inputMin) / (inputMax - inputMin);
        // Clamped to 0 to 1. The test is written so that NaN, from equal input bounds and a signal
        // on them, ends as 0.
        instance.SetWeight(float.Lerp(outputMin, outputMax, share > 0 ? Math.Min(share, 1) : 0));
    }

    public override void Exit(RangeRuleInstance instance, in RangeRuleContext context) =>
        instance.TransitionTo(0, context.PrefersReducedMotion ? 0 : exitDuration, exitEasing, exitClock, release: true);
}
