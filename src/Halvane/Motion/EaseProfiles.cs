/*
 * Builds keyed curves from two or three knots. The named profiles go through Level, Ramp or Arch,
 * which place their knots with Knot.
 */
using System.Numerics;

namespace Halvane;

/// <summary>Ready-made keyed curves: how strong something is along a way from 0 to 1. Each is made anew, for its owner to change.</summary>
public static class EaseProfiles
{
    public static Ease Flat => Level(1);
    public static Ease TaperIn => Ramp(0, 1);
    public static Ease TaperOut => Ramp(1, 0);
    public static Ease Waist => Arch(1, 0.3f, 1);
    public static Ease Bulge => Arch(0.08f, 1, 0.08f);
    public static Ease FadeOut => Arch(1, 1, 0);

    /// <summary>
    /// Makes the list and its curves afresh at each read, so keep the result instead of reading it
    /// in a loop.
    /// </summary>
    public static IReadOnlyList<EasePreset> All =>
    [
        new("Flat", Flat),
        new("Taper In", TaperIn),
        new("Taper Out", TaperOut),
        new("Waist", Waist),
        new("Bulge", Bulge),
        new("Fade Out", FadeOut),
    ];

    public static Ease Level(float value) => Ramp(value, value);

    public static Ease Ramp(float from, float to) => Ease.Keyed(Knot(0, from, 0, 0), Knot(1, to, 0, 0));

    public static Ease Arch(float start, float middle, float end)
    {
        // A third of each half: control points at 0, 1/6, 1/3 and 1/2 are evenly spaced, and level
        // handles make the curve flat at its knots.
        const float reach = 1 / 6f;
        return Ease.Keyed(Knot(0, start, 0, reach), Knot(0.5f, middle, reach, reach), Knot(1, end, reach, 0));
    }

    static BezierKnot Knot(float x, float y, float back, float forward) =>
        new(new(x, y), new Vector2(x - back, y), new Vector2(x + forward, y), TangentMode.Aligned);
}
