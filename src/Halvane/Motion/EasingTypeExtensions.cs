using Zarnock.Engine.Motion;

namespace Halvane;

public static class EasingTypeExtensions
{
    /// <summary>The curve's value at a progress from 0 to 1.</summary>
    public static float Evaluate(this EasingType type, float t)
    {
        if (type > EasingType.StepEnd) throw new ArgumentOutOfRangeException(nameof(type), type, null);
        // The engine's easings have the same numbers.
        return ((TweenEase)type).Evaluate(t);
    }
}
