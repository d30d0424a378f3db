/*
 * Converts colours between gamma-coded, linear and Oklab values, channel by channel for the first
 * two. OklabMix takes linear colours to Lab, interpolates there and comes back, so gamma-coded
 * colours must go through ToLinear before it.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Colours as light, and as the eye orders them (Oklab). Alpha stays as it is.</summary>
static class ColorSpaces
{
    public static Color ToLinear(Color c) => new(ToLinear(c.R), ToLinear(c.G), ToLinear(c.B), c.A);
    public static Color ToGamma(Color c) => new(ToGamma(c.R), ToGamma(c.G), ToGamma(c.B), c.A);

    /// <summary>Mixes two linear colours on the straight way between them that the eye sees.</summary>
    public static Color OklabMix(Color a, Color b, float t)
    {
        var mixed = LabToLinear(Vector3.Lerp(LinearToLab(a), LinearToLab(b), Math.Clamp(t, 0, 1)));
        // A mix in Lab can fall outside what red, green and blue can show.
        mixed = Vector3.Clamp(mixed, Vector3.Zero, Vector3.One);
        // Takes no alpha from either colour.
        return new Color(mixed.X, mixed.Y, mixed.Z);
    }

    public static Vector3 LinearToLab(Color c)
    {
        // Each row of weights sums to 1, so white gives l = m = s = 1 and then a Lab of about (1,
        // 0, 0). Cbrt also accepts negative values.
        var l = MathF.Cbrt(0.4122214708f * c.R + 0.5363325363f * c.G + 0.0514459929f * c.B);
        var m = MathF.Cbrt(0.2119034982f * c.R + 0.6806995451f * c.G + 0.1073969566f * c.B);
        var s = MathF.Cbrt(0.0883024619f * c.R + 0.2817188376f * c.G + 0.6299787005f * c.B);
        return new Vector3(0.2104542553f * l + 0.7936177850f * m - 0.0040720468f * s, 1.9779984951f * l - 2.4285922050f * m + 0.4505937099f * s,
            0.0259040371f * l + 0.7827717662f * m - 0.8086757660f * s);
    }

    public static Vector3 LabToLinear(Vector3 lab)
    {
        // Undoes LinearToLab in reverse order; change the numbers of both together.
        var l = Cube(lab.X + 0.3963377774f * lab.Y + 0.2158037573f * lab.Z);
        var m = Cube(lab.X - 0.1055613458f * lab.Y - 0.0638541728f * lab.Z);
        var s = Cube(lab.X - 0.0894841775f * lab.Y - 1.2914855480f * lab.Z);
        return new Vector3(4.0767416621f * l - 3.3077115913f * m + 0.2309699292f * s, -1.2684380046f * l + 2.6097574011f * m - 0.3413193965f * s,
            -0.0041960863f * l - 0.7034186147f * m + 1.7076147010f * s);
    }

    static float Cube(float x) => x * x * x;
    /// <summary>
    /// Negative values take the straight part, so Pow gets no negative base. 0.5 becomes about
    /// 0.214.
    /// </summary>
    static float ToLinear(float x) => x <= 0.04045f ? x / 12.92f : MathF.Pow((x + 0.055f) / 1.055f, 2.4f);
    static float ToGamma(float x) => x <= 0.0031308f ? x * 12.92f : 1.055f * MathF.Pow(x, 1 / 2.4f) - 0.055f;
}
