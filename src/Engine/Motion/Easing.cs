/*
 * Turns a named ease and a progress into the eased share. Evaluate picks the formula, and the
 * private helpers hold the curves that are used in more than one form or need their ends pinned.
 * Most curves rest on their "in" form: "out" is 1 - In(1 - t), and "in-out" is In(2t) / 2 up to
 * the middle and 1 - In(2 - 2t) / 2 after it. Nothing is stored, so a result depends on the
 * arguments alone.
 */
using static System.MathF;

namespace Zarnock.Engine.Motion;

/// <summary>The formulas behind the named easings, for a progress from 0 to 1.</summary>
public static class Easing
{
    /// <summary>
    /// InBack dips about 0.1 below 0 with the first number. The second dips about 0.2, which
    /// halving in InOutBack brings to 0.1 again.
    /// </summary>
    const float Overshoot = 1.70158f, InOutOvershoot = 2.5949094f;
    const float HalfPi = 1.5707964f, Pi = 3.1415927f, Ln2 = 0.6931472f;

    /// <summary>
    /// Progress isn't clamped: outside 0 to 1 the circle formulas can take the root of a negative
    /// number, which gives NaN. Back and Elastic results leave 0 to 1 on the way, so callers must
    /// bear values past both ends.
    /// </summary>
    public static float Evaluate(this TweenEase ease, float t)
    {
        // Time left, and both halves of an in-and-out curve: q runs back from 1 to 0.
        float e = 1 - t, p = 2 * t, q = 2 - 2 * t;
        // The middle itself counts as second half. InOutQuad at 0.75 has q = 0.5 and gives 1 -
        // 0.25 / 2 = 0.875.
        var isFirstHalf = t < 0.5f;
        return ease switch
        {
            TweenEase.Linear => t,
            TweenEase.InQuad => t * t,
            TweenEase.OutQuad => 1 - e * e,
            TweenEase.InOutQuad => isFirstHalf ? p * p / 2 : 1 - q * q / 2,
            TweenEase.InCubic => t * t * t,
            TweenEase.OutCubic => 1 - e * e * e,
            TweenEase.InOutCubic => isFirstHalf ? p * p * p / 2 : 1 - q * q * q / 2,
            TweenEase.InQuart => t * t * t * t,
            TweenEase.OutQuart => 1 - e * e * e * e,
            TweenEase.InOutQuart => isFirstHalf ? p * p * p * p / 2 : 1 - q * q * q * q / 2,
            TweenEase.InQuint => t * t * t * t * t,
            TweenEase.OutQuint => 1 - e * e * e * e * e,
            TweenEase.InOutQuint => isFirstHalf ? p * p * p * p * p / 2 : 1 - q * q * q * q * q / 2,
            TweenEase.InSine => 1 - Cos(t * HalfPi),
            TweenEase.OutSine => Cos(e * HalfPi),
            TweenEase.InOutSine => (1 - Cos(t * Pi)) / 2,
            TweenEase.InExpo => InExpo(t),
            TweenEase.OutExpo => t >= 1 ? 1 : 1 - PowerOf2(-10 * t),
            TweenEase.InOutExpo => isFirstHalf ? InExpo(p) / 2 : 1 - InExpo(q) / 2,
            TweenEase.InCirc => InCirc(t),
            TweenEase.OutCirc => Sqrt(1 - e * e),
            TweenEase.InOutCirc => isFirstHalf ? InCirc(p) / 2 : 1 - InCirc(q) / 2,
            TweenEase.InBack => InBack(t, Overshoot),
            TweenEase.OutBack => 1 - InBack(e, Overshoot),
            TweenEase.InOutBack => isFirstHalf ? InBack(p, InOutOvershoot) / 2 : 1 - InBack(q, InOutOvershoot) / 2,
            TweenEase.InElastic => InElastic(t),
            TweenEase.OutElastic => 1 - InElastic(e),
            TweenEase.InOutElastic => InOutElastic(t),
            TweenEase.InBounce => 1 - Bounce(e),
            TweenEase.OutBounce => Bounce(t),
            TweenEase.InOutBounce => isFirstHalf ? (1 - Bounce(1 - p)) / 2 : (1 + Bounce(p - 1)) / 2,
            TweenEase.Smoothstep => t * t * (3 - 2 * t),
            TweenEase.Smootherstep => t * t * t * (t * (6 * t - 15) + 10),
            TweenEase.StepStart => t > 0 ? 1 : 0,
            TweenEase.StepEnd => t >= 1 ? 1 : 0,
            _ => throw new ArgumentOutOfRangeException(nameof(ease)),
        };
    }

    /// <summary>
    /// Uses 2^x = e^(x · ln 2).
    /// </summary>
    static float PowerOf2(float x) => Exp(x * Ln2);

    /// <summary>
    /// The power is still 1/1024 at 0, so the start is pinned to 0 to avoid a small jump.
    /// </summary>
    static float InExpo(float t) => t <= 0 ? 0 : PowerOf2(10 * t - 10);

    /// <summary>
    /// A quarter of a circle: 0.6 gives 1 - 0.8 = 0.2.
    /// </summary>
    static float InCirc(float t) => 1 - Sqrt(1 - t * t);

    /// <summary>
    /// Negative until t reaches overshoot / (overshoot + 1), about 0.63 for Overshoot.
    /// </summary>
    static float InBack(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);

    /// <summary>
    /// 2.0943952 is 2π/3, so one swing takes 0.3 of the progress while the power lets it grow. The
    /// ends are pinned because the formula is slightly off 0 at the start.
    /// </summary>
    static float InElastic(float t) => t switch
    {
        <= 0 => 0,
        >= 1 => 1,
        _ => -PowerOf2(10 * t - 10) * Sin((10 * t - 10.75f) * 2.0943952f),
    };

    /// <summary>
    /// A formula of its own, not two halves of InElastic: 1.3962635 is 2π/4.5, which makes a swing
    /// last 0.225.
    /// </summary>
    static float InOutElastic(float t)
    {
        // At both ends t is already the answer, which the formula would miss by a hair.
        if (t is <= 0 or >= 1) return t;
        var swing = Sin((20 * t - 11.125f) * 1.3962635f);
        // In the middle swing is -1 and both powers are 1, so both branches give 0.5 and meet
        // without a jump.
        return t < 0.5f ? -PowerOf2(20 * t - 10) * swing / 2 : PowerOf2(10 - 20 * t) * swing / 2 + 1;
    }

    /// <summary>
    /// Four parabolas that touch 1 at 4/11, 8/11, 10/11 and 1. Between the touches the value falls
    /// back to 0.75, 0.9375 and 0.984375, each drop a quarter of the one before.
    /// </summary>
    static float Bounce(float t)
    {
        // (11/4)², so that the first arc reaches 1 at t = 4/11.
        const float k = 7.5625f;
        return t switch
        {
            < 0.36363637f => k * t * t,
            < 0.72727275f => k * (t - 0.54545456f) * (t - 0.54545456f) + 0.75f,
            < 0.90909094f => k * (t - 0.8181818f) * (t - 0.8181818f) + 0.9375f,
            _ => k * (t - 0.95454544f) * (t - 0.95454544f) + 0.984375f,
        };
    }
}
