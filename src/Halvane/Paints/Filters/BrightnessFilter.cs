/*
 * Scales red, green and blue alike, taking a negative amount as 0.
 */
namespace Halvane;

[TypeDescription("Multiplies brightness; 0 is black, above 1 brightens.")]
public sealed partial class BrightnessFilter : ColorFilter
{
    [StateProperty, Animatable] float amount = 1;

    public override ColorMatrix ToMatrix() => Scale(Math.Max(amount, 0));
}
