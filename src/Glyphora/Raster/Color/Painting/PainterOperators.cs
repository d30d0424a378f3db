/*
 * Computes the colour that results when Painter puts a fill or a finished layer on the pixels
 * below. Combine handles the operators that only weigh the two colours by alpha on whole vectors.
 * The others go through Blend, which needs a mixture already scaled by the product of both alphas:
 * Mix gives it channel by channel, while hue, saturation, colour and luminosity use all three
 * channels through WithSaturation and WithLuminosity. An operator that neither switch names acts
 * like source-over.
 */
using System.Numerics;

namespace Halvane;

/// <summary>How a colour is combined with what lies below it. Both are premultiplied, and so is the result.</summary>
static class PainterOperators
{
    /// <summary>
    /// Half-transparent (1, 0.5, 0, 0.5) becomes (0.5, 0.25, 0, 0.5).
    /// </summary>
    public static Vector4 Premultiply(Vector4 color) => new(color.X * color.W, color.Y * color.W, color.Z * color.W, color.W);

    /// <param name="op">One of <see cref="BL"/>'s operators.</param>
    /// <param name="s">The colour.</param>
    /// <param name="d">What lies below.</param>
    public static Vector4 Combine(uint op, Vector4 s, Vector4 d) => op switch
    {
        BL.COMP_OP_SRC_OVER => s + d * (1 - s.W),
        BL.COMP_OP_SRC_COPY => s,
        BL.COMP_OP_SRC_IN => s * d.W,
        BL.COMP_OP_SRC_OUT => s * (1 - d.W),
        BL.COMP_OP_SRC_ATOP => s * d.W + d * (1 - s.W),
        BL.COMP_OP_DST_OVER => d + s * (1 - d.W),
        BL.COMP_OP_DST_COPY => d,
        BL.COMP_OP_DST_IN => d * s.W,
        BL.COMP_OP_DST_OUT => d * (1 - s.W),
        BL.COMP_OP_DST_ATOP => d * s.W + s * (1 - d.W),
        BL.COMP_OP_XOR => s * (1 - d.W) + d * (1 - s.W),
        BL.COMP_OP_CLEAR => Vector4.Zero,
        BL.COMP_OP_PLUS => Vector4.Min(s + d, Vector4.One),
        BL.COMP_OP_HUE => Blend(s, d, WithLuminosity(WithSaturation(Rgb(s) * s.W, Saturation(Rgb(d)) * s.W), Luminosity(Rgb(d)) * s.W, s.W * d.W)),
        BL.COMP_OP_SATURATION => Blend(s, d, WithLuminosity(WithSaturation(Rgb(d) * s.W, Saturation(Rgb(s)) * d.W), Luminosity(Rgb(d)) * s.W, s.W * d.W)),
        BL.COMP_OP_COLOR => Blend(s, d, WithLuminosity(Rgb(s) * d.W, Luminosity(Rgb(d)) * s.W, s.W * d.W)),
        BL.COMP_OP_LUMINOSITY => Blend(s, d, WithLuminosity(Rgb(d) * s.W, Luminosity(Rgb(s)) * d.W, s.W * d.W)),
        _ => Blend(s, d, new(Mix(op, s.X, s.W, d.X, d.W), Mix(op, s.Y, s.W, d.Y, d.W), Mix(op, s.Z, s.W, d.Z, d.W))),
    };

    /// <summary>Each colour shows where the other is not, and their mixture where both are.</summary>
    static Vector4 Blend(Vector4 s, Vector4 d, Vector3 both) =>
        s * (1 - d.W) + d * (1 - s.W) + new Vector4(both, s.W * d.W);

    /// <summary>One channel of both, in the part of the pixel where they overlap.</summary>
    static float Mix(uint op, float s, float sa, float d, float da) => op switch
    {
        BL.COMP_OP_MULTIPLY => s * d,
        BL.COMP_OP_SCREEN => s * da + d * sa - s * d,
        BL.COMP_OP_OVERLAY => HardLight(d, da, s, sa),
        BL.COMP_OP_DARKEN => MathF.Min(s * da, d * sa),
        BL.COMP_OP_LIGHTEN => MathF.Max(s * da, d * sa),
        BL.COMP_OP_COLOR_DODGE => d <= 0 ? 0 : s >= sa ? sa * da : MathF.Min(sa * da, d * sa * sa / (sa - s)),
        BL.COMP_OP_COLOR_BURN => d >= da ? sa * da : s <= 0 ? 0 : sa * MathF.Max(0, da - (da - d) * sa / s),
        BL.COMP_OP_HARD_LIGHT => HardLight(s, sa, d, da),
        BL.COMP_OP_SOFT_LIGHT => SoftLight(s, sa, d, da),
        BL.COMP_OP_DIFFERENCE => MathF.Abs(s * da - d * sa),
        BL.COMP_OP_EXCLUSION => s * da + d * sa - 2 * s * d,
        _ => s * da,
    };

    /// <summary>
    /// Multiplies in the dark half of s and screens in the light half; both give sa * d where 2 * s
    /// equals sa, so there is no jump. With alphas of 1 and d = 0.5, s = 0.25 gives 0.25 and s =
    /// 0.75 gives 0.75. Overlay calls this with the two colours exchanged.
    /// </summary>
    static float HardLight(float s, float sa, float d, float da) => 2 * s <= sa ? 2 * s * d : sa * da - 2 * (da - d) * (sa - s);

    static float SoftLight(float s, float sa, float d, float da)
    {
        // Keeps the division below from a zero alpha.
        if (da <= 0) return 0;
        var m = d / da;
        if (2 * s <= sa) return d * (sa + (2 * s - sa) * (1 - m));
        // The two curves meet at m = 0.25, where both give 0.25. With alphas of 1, s = 0.75 and d
        // = 0.25 the result is 0.25 + 0.5 * 0.25 = 0.375.
        var lighter = 4 * m <= 1 ? ((16 * m - 12) * m + 3) * m : MathF.Sqrt(m) - m;
        return d * sa + da * (2 * s - sa) * lighter;
    }

    static Vector3 Rgb(Vector4 color) => new(color.X, color.Y, color.Z);

    /// <summary>
    /// The weights add up to 1, so adding the same amount to all channels changes the luminosity by
    /// just that amount. WithLuminosity relies on this.
    /// </summary>
    static float Luminosity(Vector3 color) => Vector3.Dot(color, new(0.3f, 0.59f, 0.11f));
    static float Lowest(Vector3 color) => MathF.Min(color.X, MathF.Min(color.Y, color.Z));
    static float Highest(Vector3 color) => MathF.Max(color.X, MathF.Max(color.Y, color.Z));
    static float Saturation(Vector3 color) => Highest(color) - Lowest(color);

    /// <summary>
    /// Moves the lowest channel to 0 and the highest to the wanted saturation, with the middle one
    /// in proportion: (0.2, 0.5, 0.8) at 0.3 becomes (0, 0.15, 0.3). A grey has no spread to
    /// stretch and would divide by zero, so it gives zero.
    /// </summary>
    static Vector3 WithSaturation(Vector3 color, float saturation) =>
        Saturation(color) is var own and > 0 ? (color - new Vector3(Lowest(color))) * (saturation / own) : Vector3.Zero;

    /// <summary>What would then be too dark or too bright for its alpha moves towards grey.</summary>
    static Vector3 WithLuminosity(Vector3 color, float luminosity, float alpha)
    {
        color += new Vector3(luminosity - Luminosity(color));
        var (grey, lowest, highest) = (new Vector3(luminosity), Lowest(color), Highest(color));
        // Shrinking the distance to grey keeps the luminosity. Red (1, 0, 0) at luminosity 0.1 is
        // first shifted to (0.8, -0.2, -0.2), then scaled by 0.1 / 0.3 to about (0.33, 0, 0). The
        // second condition keeps the divisor above zero.
        if (lowest < 0 && luminosity > lowest) color = grey + (color - grey) * (luminosity / (luminosity - lowest));
        // The upper limit is alpha, not 1, because the channels are premultiplied. With alpha 1,
        // blue (0, 0, 1) at luminosity 0.5 is shifted to (0.39, 0.39, 1.39) and scaled by 0.5 /
        // 0.89 to about (0.44, 0.44, 1).
        if (highest > alpha && highest > luminosity) color = grey + (color - grey) * ((alpha - luminosity) / (highest - luminosity));
        return color;
    }
}
