/*
 * Blends between grey and the unchanged colour or beyond, taking negative amounts as 0.
 */
namespace Halvane;

[TypeDescription("Scales saturation; 0 is grey, above 1 over-saturates.")]
public sealed partial class SaturationFilter : ColorFilter
{
    [StateProperty, Animatable] float amount = 1;

    public override ColorMatrix ToMatrix() => Saturation(Math.Max(amount, 0));
}
