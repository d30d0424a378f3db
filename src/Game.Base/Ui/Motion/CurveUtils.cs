using System.Numerics;

namespace Zarnock.Game.Ui.Motion;

/// <summary>Ways that things fly.</summary>
public static class CurveUtils
{
    /// <summary>Shorter ways have no direction.</summary>
    const float Least = 1e-5f;

    /// <summary>
    /// A curve from one point to another, with one point more than asked for. It is drawn towards a point so far along the straight way (0 to 1),
    /// moved sideways, as seen from above, and upwards by the deviation.
    /// </summary>
    public static Vector3[] CreateCurve(Vector3 start, Vector3 end, int pointsCount, float controlPointPosition, Vector2 curveDeviationFactor)
    {
        var way = Normalize(end - start);
        var side = Normalize(new Vector3(-way.Y, 0, way.X));
        var control = start + (end - start) * controlPointPosition + side * curveDeviationFactor.X + Vector3.UnitY * curveDeviationFactor.Y;
        return Points(pointsCount, t => (1 - t) * (1 - t) * start + 2 * t * (1 - t) * control + t * t * end);
    }

    /// <summary>An arc that rises to a height above the straight way, with one point more than asked for.</summary>
    public static Vector3[] GetParabolaPath(Vector3 start, Vector3 end, float height, int pointsCount) =>
        Points(pointsCount, t => GetPointOnParabola(start, end, height, t));

    public static Vector3 GetPointOnParabola(Vector3 start, Vector3 end, float height, float t)
    {
        var way = end - start;
        var up = Vector3.UnitY;
        // Between points of different heights the arc stands on the slope.
        if (MathF.Abs(way.Y) >= 0.1f)
        {
            var level = way with { Y = 0 };
            up = Normalize(Vector3.Cross(Vector3.Cross(level, way), way));
            if (up.Y < 0) up = -up;
        }
        return start + way * t + up * (height * MathF.Sin(t * MathF.PI));
    }

    static Vector3[] Points(int count, Func<float, Vector3> pointAt) => [.. Enumerable.Range(0, count + 1).Select(i => pointAt(i / (float)count))];

    static Vector3 Normalize(Vector3 v) => v.Length() > Least ? Vector3.Normalize(v) : default;
}
