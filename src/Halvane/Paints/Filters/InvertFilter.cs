/*
 * Turns each channel x into 1 − x; alpha stays.
 */
namespace Halvane;

[TypeDescription("Inverts colour to its negative.")]
public sealed class InvertFilter : ColorFilter
{
    public override ColorMatrix ToMatrix() => Scale(-1, 1);
}
