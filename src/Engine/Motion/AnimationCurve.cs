namespace Zarnock.Engine.Motion;

/// <summary>A value over time through keys, smooth between them.</summary>
public sealed class AnimationCurve
{
    readonly CurveKey[] m_keys;

    /// <summary>Keys may come in any order; of two at one time the later given one counts from there on.</summary>
    public AnimationCurve(params IEnumerable<CurveKey> keys) => m_keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<CurveKey> Keys => m_keys;

    /// <summary>What the curve does before its first key.</summary>
    public CurveWrap PreWrap { get; init; }

    /// <summary>What the curve does after its last key.</summary>
    public CurveWrap PostWrap { get; init; }

    /// <summary>From (0, 0) to (1, 1), slow at both ends: 3t² − 2t³.</summary>
    public static AnimationCurve EaseInOut { get; } = new(new CurveKey(0, 0), new CurveKey(1, 1));

    public static AnimationCurve Straight(float startTime, float startValue, float endTime, float endValue)
    {
        var slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
        return new(new CurveKey(startTime, startValue, slope, slope), new CurveKey(endTime, endValue, slope, slope));
    }

    public float Evaluate(float time)
    {
        if (m_keys.Length == 0) return 0;
        CurveKey first = m_keys[0], last = m_keys[^1];
        if (time < first.Time) time = Wrap(time, PreWrap);
        else if (time > last.Time) time = Wrap(time, PostWrap);

        // The first key after this time, so that of several keys at one time the last one holds.
        int low = 0, high = m_keys.Length;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (m_keys[middle].Time <= time) low = middle + 1;
            else high = middle;
        }
        if (low == 0) return first.Value;
        return low == m_keys.Length ? last.Value : Between(m_keys[low - 1], m_keys[low], time);
    }

    float Wrap(float time, CurveWrap wrap)
    {
        float start = m_keys[0].Time, length = m_keys[^1].Time - start;
        if (wrap == CurveWrap.Hold || length <= 0) return Math.Clamp(time, start, start + length);
        var rounds = (time - start) / length;
        var whole = MathF.Floor(rounds);
        var share = rounds - whole;
        return start + length * (wrap == CurveWrap.BackAndForth && whole % 2 != 0 ? 1 - share : share);
    }

    static float Between(in CurveKey a, in CurveKey b, float time)
    {
        // An endless slope means a step: the value jumps at the next key.
        if (float.IsInfinity(a.OutSlope) || float.IsInfinity(b.InSlope)) return a.Value;
        var length = b.Time - a.Time;
        float t = (time - a.Time) / length, t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * length * a.OutSlope
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * length * b.InSlope;
    }
}
