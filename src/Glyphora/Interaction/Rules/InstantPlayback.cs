/*
 * Puts a rule at full weight on entry and back to zero on exit, with no time between.
 */
namespace Halvane;

[TypeDescription("Instant: switch to the target value without interpolation")]
public sealed partial class InstantPlayback : RangeStatePlayback
{
    public override void Enter(RangeRuleInstance instance, in RangeRuleContext context) => instance.SetWeight(1);
    public override void Trigger(RangeRuleInstance instance, in RangeRuleContext context) => instance.HoldOneFrame();

    public override void Exit(RangeRuleInstance instance, in RangeRuleContext context)
    {
        // Comes before the release, which empties the list of outputs that a weight can reach.
        instance.SetWeight(0);
        instance.ReleaseContributions();
    }
}
