using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>How much a camera sees of a rectangle in the XY plane of a node, and how large.</summary>
public static class RasterProjection
{
    /// <summary>Each of the six sides of the view adds one corner at most.</summary>
    const int MaxCorners = 16;

    /// <summary>False when it sees nothing.</summary>
    /// <param name="camera">Who looks.</param>
    /// <param name="plane">The node.</param>
    /// <param name="output">The rectangle.</param>
    /// <param name="visible">Around the part that is seen.</param>
    /// <param name="density">Pixels to a unit, where there are most.</param>
    /// <param name="origin">The point at the view's lower left corner when the plane is seen straight on; otherwise zero.</param>
    public static bool CameraRect(Camera camera, Node plane, Rect output, out Rect visible, out Vector2 density, out Vector2 origin)
    {
        (visible, density, origin) = (default, default, default);
        var toClip = plane.LocalToWorld * camera.WorldToClip;
        Span<Vector2> polygon = stackalloc Vector2[MaxCorners], clipped = stackalloc Vector2[MaxCorners];
        var count = Corners(output, polygon);
        foreach (var side in (ReadOnlySpan<Vector4>)[new(1, 0, 0, 1), new(-1, 0, 0, 1), new(0, 1, 0, 1), new(0, -1, 0, 1), new(0, 0, 1, 0), new(0, 0, -1, 1)])
        {
            count = Clip(polygon[..count], toClip, side, clipped);
            clipped[..count].CopyTo(polygon);
        }
        if (count < 3) return false;

        Vector2 min = polygon[0], max = min;
        foreach (var corner in polygon[..count]) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        (visible, density) = (Rect.FromMinMax(min, max), Density(toClip, camera.PixelRect, polygon[..count], 0));
        if (toClip is { M12: 0, M21: 0, M14: 0, M24: 0, M11: not 0, M22: not 0 })
            origin = new((-toClip.M44 - toClip.M41) / toClip.M11, (-toClip.M44 - toClip.M42) / toClip.M22);
        return !ImageBounds.IsEmpty(visible) && density is { X: > 0, Y: > 0 };
    }

    /// <summary>The density of the whole rectangle, seen or not. Nothing counts as nearer than the camera's near plane.</summary>
    public static Vector2 UnclippedDensity(Camera camera, Node plane, Rect output)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        Corners(output, corners);
        var projection = camera.Projection;
        return Density(
            plane.LocalToWorld * camera.WorldToClip, camera.PixelRect, corners, Math.Abs(projection.M44 + projection.M34 * camera.Near));
    }

    /// <summary>Rather too much than too little: the steepest slope at any corner, at the depth of the nearest.</summary>
    static Vector2 Density(in Matrix4x4 toClip, Rect pixels, ReadOnlySpan<Vector2> corners, float minimumW)
    {
        var (steepest, leastW, greatestW) = (Vector2.Zero, float.PositiveInfinity, float.NegativeInfinity);
        foreach (var corner in corners)
        {
            var clip = Vector4.Transform(corner, toClip);
            steepest = Vector2.Max(steepest, new(Slope(toClip.X), Slope(toClip.Y)));
            (leastW, greatestW) = (Math.Min(leastW, clip.W), Math.Max(greatestW, clip.W));

            // The derivative of the pixel along an axis, times w squared.
            float Slope(Vector4 axis) => ((axis * clip.W - clip * axis.W).AsVector2() * pixels.Size / 2).Length();
        }
        var nearest = Math.Max(minimumW, Math.Max(leastW, -greatestW));
        return steepest / (nearest * nearest);
    }

    /// <summary>Keeps what is on the inner side of a plane of the clip space.</summary>
    static int Clip(ReadOnlySpan<Vector2> polygon, in Matrix4x4 toClip, Vector4 side, Span<Vector2> kept)
    {
        var count = 0;
        for (int i = 0, before = polygon.Length - 1; i < polygon.Length; before = i++)
        {
            var from = Vector4.Dot(side, Vector4.Transform(polygon[before], toClip));
            var to = Vector4.Dot(side, Vector4.Transform(polygon[i], toClip));
            if (from >= 0 != to >= 0) kept[count++] = polygon[before] + (polygon[i] - polygon[before]) * (from / (from - to));
            if (to >= 0) kept[count++] = polygon[i];
        }
        return count;
    }

    static int Corners(Rect rect, Span<Vector2> corners)
    {
        (corners[0], corners[1], corners[2], corners[3]) =
            (rect.Position, new(rect.XMax, rect.YMin), new(rect.XMax, rect.YMax), new(rect.XMin, rect.YMax));
        return 4;
    }
}
