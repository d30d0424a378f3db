using Zarnock.Engine.Motion;

namespace Zarnock.Game.Ui.Motion;

/// <summary>How long a movement takes and how it is spread over its time. Those derived from it add where it leads.</summary>
public class TweenParameters
{
    public float Duration { get; set; }
    public float Delay { get; set; }

    /// <summary>Eases by <see cref="Curve"/>; false does it by <see cref="TweenEase"/>.</summary>
    public bool UseCustomCurve { get; set; } = true;
    public TweenEase TweenEase { get; set; }
    public AnimationCurve Curve { get; set; } = AnimationCurve.EaseInOut;
}

public static class TweenTiming
{
    /// <summary>Sets the times, and the ease if one is given: <c>new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.25f, TweenEase.OutBack)</c>.</summary>
    public static T Lasting<T>(this T parameters, float duration, TweenEase? ease = null, float delay = 0) where T : TweenParameters
    {
        (parameters.Duration, parameters.Delay) = (duration, delay);
        if (ease is { } kind) (parameters.TweenEase, parameters.UseCustomCurve) = (kind, false);
        return parameters;
    }
}
