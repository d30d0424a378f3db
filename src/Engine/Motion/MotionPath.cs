using System.Numerics;

namespace Zarnock.Engine.Motion;

/// <summary>A way through points that is walked at an even speed.</summary>
public sealed class MotionPath
{
    const int SamplesPerStretch = 10;

    readonly Vector3[] m_points;
    readonly PathType m_type;
    /// <summary>The way covered at each sample.</summary>
    readonly float[] m_lengths;

    public MotionPath(PathType type, params ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty) throw new ArgumentException("A path needs a point.", nameof(points));
        if (type == PathType.Cubic && points.Length % 3 != 1)
            throw new ArgumentException("A cubic path needs a start and three points for each stretch.", nameof(points));
        m_type = type;
        m_points = points.ToArray();
        m_lengths = new float[Stretches * SamplesPerStretch + 1];
        var last = m_points[0];
        for (var i = 1; i < m_lengths.Length; i++)
        {
            var point = Evaluate((float)i / SamplesPerStretch);
            m_lengths[i] = m_lengths[i - 1] + Vector3.Distance(last, point);
            last = point;
        }
    }

    public float Length => m_lengths[^1];

    int Stretches => m_type == PathType.Cubic ? m_points.Length / 3 : m_points.Length - 1;

    /// <summary>The point after this share of the way, 0 to 1.</summary>
    public Vector3 PointAt(float share)
    {
        var way = Math.Clamp(share, 0, 1) * Length;
        var sample = Array.BinarySearch(m_lengths, way);
        if (sample >= 0) return Evaluate((float)sample / SamplesPerStretch);
        sample = Math.Clamp(~sample, 1, m_lengths.Length - 1);
        float before = m_lengths[sample - 1], after = m_lengths[sample];
        return Evaluate((sample - 1 + (way - before) / (after - before)) / SamplesPerStretch);
    }

    /// <summary>The point at a place counted in stretches.</summary>
    Vector3 Evaluate(float place)
    {
        if (Stretches == 0) return m_points[0];
        var stretch = Math.Min((int)place, Stretches - 1);
        var t = place - stretch;
        if (m_type == PathType.Linear) return Vector3.Lerp(m_points[stretch], m_points[stretch + 1], t);
        if (m_type == PathType.Cubic) return Bezier(m_points[3 * stretch], m_points[3 * stretch + 1], m_points[3 * stretch + 2], m_points[3 * stretch + 3], t);

        // The curve leaves each point in the direction from the point before it to the one after it.
        Vector3 a = m_points[stretch], b = m_points[stretch + 1];
        var before = stretch > 0 ? m_points[stretch - 1] : 2 * a - b;
        var after = stretch + 2 < m_points.Length ? m_points[stretch + 2] : 2 * b - a;
        return Bezier(a, a + (b - before) / 6, b - (after - a) / 6, b, t);
    }

    static Vector3 Bezier(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
    {
        var s = 1 - t;
        return s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d;
    }
}
