namespace Halvane;

public static class EasingTypeExtensions
{
    const float Back = 1.70158f;
    const float BackInOut = Back * 1.525f;

    /// <summary>The curve's value at a progress from 0 to 1.</summary>
    public static float Evaluate(this EasingType type, float t) => type switch
    {
        EasingType.Linear => t,
        EasingType.QuadraticIn => t * t,
        EasingType.QuadraticOut => 1 - EasingType.QuadraticIn.Evaluate(1 - t),
        EasingType.QuadraticInOut => InOut(EasingType.QuadraticIn, t),
        EasingType.CubicIn => t * t * t,
        EasingType.CubicOut => 1 - EasingType.CubicIn.Evaluate(1 - t),
        EasingType.CubicInOut => InOut(EasingType.CubicIn, t),
        EasingType.QuarticIn => t * t * t * t,
        EasingType.QuarticOut => 1 - EasingType.QuarticIn.Evaluate(1 - t),
        EasingType.QuarticInOut => InOut(EasingType.QuarticIn, t),
        EasingType.QuinticIn => t * t * t * t * t,
        EasingType.QuinticOut => 1 - EasingType.QuinticIn.Evaluate(1 - t),
        EasingType.QuinticInOut => InOut(EasingType.QuinticIn, t),
        EasingType.SineIn => 1 - MathF.Cos(t * MathF.PI / 2),
        EasingType.SineOut => MathF.Cos((1 - t) * MathF.PI / 2),
        EasingType.SineInOut => (1 - MathF.Cos(t * MathF.PI)) / 2,
        EasingType.ExponentialIn => t <= 0 ? 0 : PowerOfTwo(10 * t - 10),
        EasingType.ExponentialOut => 1 - EasingType.ExponentialIn.Evaluate(1 - t),
        EasingType.ExponentialInOut => InOut(EasingType.ExponentialIn, t),
        EasingType.CircularIn => 1 - MathF.Sqrt(1 - t * t),
        EasingType.CircularOut => 1 - EasingType.CircularIn.Evaluate(1 - t),
        EasingType.CircularInOut => InOut(EasingType.CircularIn, t),
        EasingType.BackIn => Overshoot(t, Back),
        EasingType.BackOut => 1 - Overshoot(1 - t, Back),
        EasingType.BackInOut => t < 0.5f ? Overshoot(2 * t, BackInOut) / 2 : 1 - Overshoot(2 - 2 * t, BackInOut) / 2,
        EasingType.ElasticIn => t is <= 0 or >= 1 ? EasingType.StepEnd.Evaluate(t) : -PowerOfTwo(10 * t - 10) * MathF.Sin((10 * t - 10.75f) * MathF.Tau / 3),
        EasingType.ElasticOut => 1 - EasingType.ElasticIn.Evaluate(1 - t),
        EasingType.ElasticInOut => ElasticInOut(t),
        EasingType.BounceIn => 1 - BounceOut(1 - t),
        EasingType.BounceOut => BounceOut(t),
        EasingType.BounceInOut => InOut(EasingType.BounceIn, t),
        EasingType.Smoothstep => t * t * (3 - 2 * t),
        EasingType.Smootherstep => t * t * t * (t * (6 * t - 15) + 10),
        EasingType.StepStart => t > 0 ? 1 : 0,
        EasingType.StepEnd => t >= 1 ? 1 : 0,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };

    /// <summary>A curve that rises to the middle, then the same turned around.</summary>
    static float InOut(EasingType easeIn, float t) => t < 0.5f ? easeIn.Evaluate(2 * t) / 2 : 1 - easeIn.Evaluate(2 - 2 * t) / 2;

    static float PowerOfTwo(float exponent) => MathF.Exp(exponent * 0.6931472f);

    static float Overshoot(float t, float by) => t * t * ((by + 1) * t - by);

    static float ElasticInOut(float t)
    {
        if (t is <= 0 or >= 1) return t;
        var wave = MathF.Sin((20 * t - 11.125f) * MathF.Tau / 4.5f) / 2;
        return t < 0.5f ? -PowerOfTwo(20 * t - 10) * wave : PowerOfTwo(10 - 20 * t) * wave + 1;
    }

    /// <summary>Four parabolas, each lower than the last.</summary>
    static float BounceOut(float t)
    {
        const float steepness = 7.5625f;
        const float span = 2.75f;
        var (middle, floor) = t switch
        {
            < 1 / span => (0, 0),
            < 2 / span => (1.5f / span, 0.75f),
            < 2.5f / span => (2.25f / span, 0.9375f),
            _ => (2.625f / span, 0.984375f),
        };
        return steepness * (t - middle) * (t - middle) + floor;
    }
}
