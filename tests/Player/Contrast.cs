using Zarnock.Engine;

namespace Zarnock.Player;

/// <summary>How well one colour can be told from another: from 1 for the same to 21 for black and white.</summary>
public static class Contrast
{
    public static float Of(Color one, Color other)
    {
        var (a, b) = (Light(one), Light(other));
        return (Math.Max(a, b) + 0.05f) / (Math.Min(a, b) + 0.05f);
    }

    static float Light(Color color)
    {
        return 0.2126f * Linear(color.R) + 0.7152f * Linear(color.G) + 0.0722f * Linear(color.B);
        static float Linear(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);
    }
}
