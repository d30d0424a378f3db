/*
 * Leaves weight and release to outside code, since entry, exit and the inherited trigger do
 * nothing; the inherited Cancel still releases the instance.
 */
namespace Halvane;

[TypeDescription("Manual: external code owns parameter values and lifetime")]
public sealed partial class ManualPlayback : RangeStatePlayback
{
    public override void Enter(RangeRuleInstance instance, in RangeRuleContext context) { }
    public override void Exit(RangeRuleInstance instance, in RangeRuleContext context) { }
}
