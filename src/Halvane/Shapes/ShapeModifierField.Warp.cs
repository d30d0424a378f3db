/*
 * Leads from a point of the bent result back to the plain shape. Warp takes off the two
 * distortions first, then hands the point to WarpStyle, which picks an envelope by number.
 * Envelopes shift a coordinate or divide it by a growth through Shrink; Arc unrolls polar
 * coordinates in Unbend, and Twist turns the point in real proportions.
 */
using System.Numerics;

namespace Halvane;

// Points count from -1 to 1 across the box here.
partial class ShapeModifierField
{
    /// <summary>
    /// The position is the style number that WarpStyle casts to, so the order matters, and Twist
    /// must stay last as the upper clamp.
    /// </summary>
    enum Envelope { Arc, ArcLower, ArcUpper, Arch, Bulge, ShellLower, ShellUpper, Flag, Wave, Fish, Rise, Fisheye, Inflate, Squeeze, Twist }

    /// <summary>Undoes one of the fifteen ways to bend a box of that half size.</summary>
    public static Vector2 WarpStyle(float style, float bend, Vector2 n, Vector2 box)
    {
        var (x, y) = (n.X, n.Y);
        var half = bend / 2;
        // The hump peaks at x = 0, the flare at the sides. For ArcLower with bend 0.5 and x = 0,
        // hump is 0.25: y = -1.5 gives -1.25 / 1.25 = -1, while y = 1 stays.
        var (hump, flare) = (Math.Clamp(1 - x * x, 0, 1) * half, half * x * x);
        return (Envelope)Math.Clamp(MathF.Floor(style + 0.5f), 0, (int)Envelope.Twist) switch
        {
            Envelope.Arc => Unbend(n, bend, box),
            Envelope.ArcLower => new(x, Shrink(y + hump, hump)),
            Envelope.ArcUpper => new(x, Shrink(y - hump, hump)),
            Envelope.Arch => new(x, y - 2 * hump),
            Envelope.Bulge => new(x, Shrink(y, 2 * hump)),
            Envelope.ShellLower => new(x, Shrink(y - flare, -flare)),
            Envelope.ShellUpper => new(x, Shrink(y + flare, -flare)),
            Envelope.Flag => new(x, y - 0.75f * half * (x + 1) * float.SinPi(x + 1)),
            Envelope.Wave => new(x, y - 0.35f * bend * float.SinPi(1.5f * x)),
            Envelope.Fish => new(x, Shrink(y, half * float.CosPi(0.75f * (x + 1)))),
            Envelope.Rise => new(x, y - half * float.SinPi(x / 2)),
            Envelope.Fisheye => n * MathF.Pow(Math.Clamp(0.70710677f * n.Length(), 0.00001f, 1), Math.Clamp(bend, -0.95f, 4)),
            Envelope.Inflate => new(Shrink(x, half * Swell(y)), Shrink(y, half * Swell(x))),
            Envelope.Squeeze => new(Shrink(x, half / 2 * Swell(y)), Shrink(y, -half * Swell(x))),
            _ => Twist(n * box, MathF.PI * bend, Math.Max(box.Length(), Tiny)) / ShapeField.Max(box, Tiny),
        };

        // 1 on the centre line, 0.25 at the edge.
        static float Swell(float across) => MathF.Pow(Math.Clamp(1 - across * across / 2, 0, 1), 2);
    }

    static Vector2 Warp(Vector2 n, Vector4 a, bool isVertical, Vector2 half)
    {
        n.X = Shrink(n.X, n.Y * a.W / 2);
        // Takes the X just undone above, so these two steps can't trade places.
        n.Y = Shrink(n.Y, n.X * a.Z / 2);
        return isVertical ? Swap(WarpStyle(a.X, a.Y, Swap(n), Swap(half))) : WarpStyle(a.X, a.Y, n, half);
    }

    /// <summary>At a bend of 1 the box lies around half a circle.</summary>
    static Vector2 Unbend(Vector2 n, float bend, Vector2 box)
    {
        var curvature = Math.Abs(bend * MathF.PI / 2);
        // A straight box has no finite radius to divide by.
        if (curvature <= Tiny) return n;
        var (radius, side, aspect) = (1 / curvature, bend > 0 ? 1 : -1, box.Y / Math.Max(box.X, Tiny));
        var fromCentre = new Vector2(n.X + 0.000001f, radius + side * aspect * n.Y);
        return new(radius * MathF.Atan2(fromCentre.X, fromCentre.Y), side * (fromCentre.Length() - radius) / Math.Max(aspect, Tiny));
    }

    /// <summary>Undoes a growth by that share, which can't take all away.</summary>
    static float Shrink(float value, float growth) => value / Math.Max(1 + growth, 0.05f);
}
