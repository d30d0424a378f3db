using System.Numerics;

namespace Halvane;

/// <summary>
/// A shape's four parameters as one number of a vertex: 0 for none, a row of the <see cref="ShapeVertexAtlas"/> plus 1, or, for a rectangle whose
/// round corners have the same radius, the radius and which corners they are.
/// </summary>
public static class ShapeParameterLane
{
    const int InlineBase = 1 << 22, RadiusSteps = 16, MaxInlineRadius = 49151;

    public static float Pack(ShapeKind kind, Vector4 parameters)
    {
        if (parameters.LengthSquared() < ShapeVertexAtlas.Tolerance) return 0;
        if (kind == ShapeKind.RoundedRect && TryPackInline(parameters, out var lane)) return lane;
        return ShapeVertexAtlas.Instance.Reference([parameters]) + 1;
    }

    /// <summary>False when the radii differ or are too large.</summary>
    public static bool TryPackInline(Vector4 radii, out float lane)
    {
        lane = 0;
        var (radius, corners) = (0f, 0);
        for (var i = 0; i < 4; i++)
        {
            if (radii[i] == 0) continue;
            if (radii[i] < 0 || radius != 0 && radii[i] != radius) return false;
            radius = radii[i];
            corners |= 1 << i;
        }
        lane = PackCorners(radius, corners);
        return radius <= MaxInlineRadius;
    }

    /// <summary>Keeps the radius in sixteenths.</summary>
    public static float PackCorners(float radius, int cornerMask)
    {
        var steps = (int)MathF.Round(Math.Clamp(radius, 0, MaxInlineRadius) * RadiusSteps);
        return steps == 0 || (cornerMask & 15) == 0 ? 0 : InlineBase + steps * 16 + (cornerMask & 15);
    }
}
