using System.Numerics;

namespace Zarnock.Engine.Drawing;

public static class FrustumPlanes
{
    /// <summary>The left, right, lower, upper, near and far side of what a matrix maps into the picture. Their distance is positive inside.</summary>
    public static void Get(in Matrix4x4 worldToClip, Span<Plane> planes)
    {
        var m = Matrix4x4.Transpose(worldToClip);
        var (x, y, z, w) = (Row(m.M11, m.M12, m.M13, m.M14), Row(m.M21, m.M22, m.M23, m.M24), Row(m.M31, m.M32, m.M33, m.M34), Row(m.M41, m.M42, m.M43, m.M44));
        ReadOnlySpan<Vector4> sides = [w + x, w - x, w + y, w - y, z, w - z];
        for (var i = 0; i < sides.Length; i++) planes[i] = Plane.Normalize(new Plane(sides[i]));

        static Vector4 Row(float a, float b, float c, float d) => new(a, b, c, d);
    }
}
