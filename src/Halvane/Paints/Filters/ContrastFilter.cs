/*
 * Scales channels around 0.5: at amount 2 the offset is −0.5, so 0.5 stays.
 */
namespace Halvane;

[TypeDescription("Scales contrast around mid-grey; 0 is flat grey.")]
public sealed partial class ContrastFilter : ColorFilter
{
    [StateProperty, Animatable] float amount = 1;

    public override ColorMatrix ToMatrix() => Scale(Math.Max(amount, 0), (1 - Math.Max(amount, 0)) * 0.5f);
}
