/*
 * Multiplies the channels by a power of two: 0 changes nothing, −1 halves them.
 */
namespace Halvane;

[TypeDescription("Photographic exposure in stops; each stop doubles the light.")]
public sealed partial class ExposureFilter : ColorFilter
{
    [StateProperty, Animatable] float stops;

    public override ColorMatrix ToMatrix() => Scale(MathF.Pow(2, stops));
}
