using System.Numerics;

namespace Halvane;

/// <summary>Reads a cubic Bezier curve that ascends in x as a function of x.</summary>
static class CubicBezier
{
    const int SolveIterations = 12;
    const float SolveEpsilon = 0.00001f;
    const float MinSlope = 0.000001f;

    internal static float YAt(float x, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3) =>
        At(Solve(x, p0.X, p1.X, p2.X, p3.X), p0.Y, p1.Y, p2.Y, p3.Y);

    static float At(float s, float p0, float p1, float p2, float p3)
    {
        var r = 1 - s;
        return r * r * r * p0 + 3 * s * r * r * p1 + 3 * s * s * r * p2 + s * s * s * p3;
    }

    /// <summary>Newton's method, which falls back to halving where the curve is too flat or the step too long.</summary>
    static float Solve(float x, float p0, float p1, float p2, float p3)
    {
        var s = p3 - p0 > MinSlope ? Math.Clamp((x - p0) / (p3 - p0), 0, 1) : 0.5f;
        float low = 0, high = 1;
        for (var i = 0; i < SolveIterations; i++)
        {
            var error = At(s, p0, p1, p2, p3) - x;
            if (MathF.Abs(error) < SolveEpsilon) break;
            if (error > 0) high = s;
            else low = s;

            var r = 1 - s;
            var slope = 3 * r * r * (p1 - p0) + 6 * s * r * (p2 - p1) + 3 * s * s * (p3 - p2);
            var step = s - error / slope;
            s = MathF.Abs(slope) > MinSlope && step > low && step < high ? step : (low + high) / 2;
        }
        return s;
    }
}
