using System.Numerics;

namespace Zarnock.Engine;

/// <summary>Rotations as three angles in degrees, turned about z first, then x, then y.</summary>
public static class EulerAngles
{
    const float DegreesToRadians = MathF.PI / 180;

    public static Quaternion ToRotation(Vector3 degrees)
    {
        var angles = degrees * DegreesToRadians;
        return Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
    }

    /// <summary>Angles from −180 to 180 that give this rotation.</summary>
    public static Vector3 Of(Quaternion rotation)
    {
        var q = Quaternion.Normalize(rotation);
        var sinX = 2 * (q.W * q.X - q.Y * q.Z);
        Vector3 angles;
        if (MathF.Abs(sinX) > 0.99999f)
        {
            // Looking straight up or down, y and z turn about the same axis: all of it counts as y.
            angles = new(MathF.CopySign(MathF.PI / 2, sinX), 2 * MathF.Atan2(q.Y, q.W), 0);
        }
        else
        {
            angles = new(
                MathF.Asin(sinX),
                MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
                MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)));
        }
        return angles / DegreesToRadians;
    }
}
