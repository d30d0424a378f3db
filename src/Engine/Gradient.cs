/*
 * Mixes a colour for a place between 0 and 1 from two separate lists of keys, one for colour and
 * one for alpha. The constructor sorts both by time, and Evaluate relies on that order when Place
 * searches each list for the two keys around the asked time. Neither list changes afterwards.
 */
namespace Zarnock.Engine;

/// <summary>Colours along a way from 0 to 1; how opaque they are changes at places of its own.</summary>
public sealed class Gradient
{
    readonly GradientColorKey[] m_colors;
    readonly GradientAlphaKey[] m_alphas;

    public Gradient(IEnumerable<GradientColorKey> colors, IEnumerable<GradientAlphaKey>? alphas = null, GradientMode mode = GradientMode.Blend,
        ColorSpace colorSpace = ColorSpace.Gamma)
    {
        // The sort is stable, so keys with equal times keep their given order and make a hard step
        // from the first to the last of them.
        m_colors = [.. colors.OrderBy(key => key.Time)];
        m_alphas = [.. (alphas ?? []).OrderBy(key => key.Time)];
        (Mode, ColorSpace) = (mode, colorSpace);
    }

    /// <summary>From one colour to another, alpha included.</summary>
    public Gradient(Color start, Color end) : this([new(start, 0), new(end, 1)], [new(start.A, 0), new(end.A, 1)]) { }

    public IReadOnlyList<GradientColorKey> ColorKeys => m_colors;
    public IReadOnlyList<GradientAlphaKey> AlphaKeys => m_alphas;
    public GradientMode Mode { get; }

    /// <summary>Where colours are mixed: in linear light, the way between two strong colours is brighter.</summary>
    public ColorSpace ColorSpace { get; }

    public Color Evaluate(float time)
    {
        var color = Color.White;
        if (m_colors.Length > 0)
        {
            var (before, after, t) = Place(m_colors, static key => key.Time, time);
            var (a, b) = (m_colors[before].Color, m_colors[after].Color);
            color = ColorSpace == ColorSpace.Linear ? ToGamma(Color.Lerp(ToLinear(a), ToLinear(b), t)) : Color.Lerp(a, b, t);
        }
        // Without alpha keys the result is opaque, whatever alpha the colour keys carry.
        if (m_alphas.Length == 0) return color with { A = 1 };
        var (low, high, share) = Place(m_alphas, static key => key.Time, time);
        return color with { A = m_alphas[low].Alpha + (m_alphas[high].Alpha - m_alphas[low].Alpha) * share };
    }

    (int Before, int After, float Share) Place<T>(T[] keys, Func<T, float> timeOf, float time)
    {
        // Stops at the first key not earlier than the time, or at the last key. With keys at 0,
        // 0.5 and 1, a time of 0.25 gives after = 1, before = 0 and a share of 0.5; in Fixed mode
        // the key at 0.5 counts alone.
        var after = 0;
        while (after < keys.Length - 1 && timeOf(keys[after]) < time) after++;
        var before = Math.Max(after - 1, 0);
        float start = timeOf(keys[before]), end = timeOf(keys[after]);
        // Equal times also end here, before the first key or past duplicate last ones, which
        // avoids dividing by zero.
        if (Mode == GradientMode.Fixed || end <= start) return (after, after, 0);
        return (before, after, Math.Clamp((time - start) / (end - start), 0, 1));
    }

    static Color ToLinear(Color c) => new(MathF.Pow(c.R, 2.2f), MathF.Pow(c.G, 2.2f), MathF.Pow(c.B, 2.2f), c.A);
    static Color ToGamma(Color c) => new(MathF.Pow(c.R, 1 / 2.2f), MathF.Pow(c.G, 1 / 2.2f), MathF.Pow(c.B, 1 / 2.2f), c.A);
}
