/*
 * Builds a matrix that turns hues by an angle and leaves greys alone, since each row's shares sum
 * to 1.
 */
namespace Halvane;

[TypeDescription("Rotates every hue by an angle in degrees.")]
public sealed partial class HueRotateFilter : ColorFilter
{
    [StateProperty, Animatable] float degrees;

    /// <summary>As SVG turns hues: bright colours stay bright.</summary>
    public override ColorMatrix ToMatrix()
    {
        const float r = ColorMatrix.LumaR, g = ColorMatrix.LumaG, b = ColorMatrix.LumaB;
        // SinCos wants radians. At 0 degrees s is 0 and c is 1, which gives the identity.
        var (s, c) = MathF.SinCos(degrees * 0.017453292f);
        return new(
            new(r + (1 - r) * c - r * s, g - g * c - g * s, b - b * c + (1 - b) * s, 0),
            new(r - r * c + 0.143f * s, g + (1 - g) * c + 0.140f * s, b - b * c - 0.283f * s, 0),
            new(r - r * c - (1 - r) * s, g - g * c + g * s, b + (1 - b) * c + b * s, 0));
    }
}
