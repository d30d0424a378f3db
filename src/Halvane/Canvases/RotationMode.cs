/*
 * Turns a point in quarter steps by exchanging and negating the coordinates of its offset from a
 * centre, without trigonometry.
 */
using System.Numerics;

namespace Halvane;

/// <summary>Quarter turns, counterclockwise.</summary>
public enum RotationMode
{
    None,
    D90,
    D180,
    D270,
}

public static class RotationModeExtensions
{
    /// <summary>Turns a point about a centre, and then mirrors it there.</summary>
    public static Vector2 Apply(this RotationMode rotation, Vector2 point, bool flipX, bool flipY, Vector2 center)
    {
        var offset = point - center;
        // D90 takes (2, 1) to (-1, 2); None and undefined values leave the offset alone.
        offset = rotation switch
        {
            RotationMode.D90 => new(-offset.Y, offset.X),
            RotationMode.D180 => -offset,
            RotationMode.D270 => new(offset.Y, -offset.X),
            _ => offset,
        };
        // flipX negates the x that the turn produced: with D90, (2, 1) ends at (1, 2).
        return center + offset * new Vector2(flipX ? -1 : 1, flipY ? -1 : 1);
    }
}
