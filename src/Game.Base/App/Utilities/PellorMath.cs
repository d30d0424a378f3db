/*
 * Converts between world, screen and canvas positions. Screen and world points are first turned
 * into shares of the picture, from which ViewportToCanvasPosition takes one half and multiplies by
 * the canvas size: share 0.75 on a width of 800 gives x = 200.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Game.App;

/// <summary>Where things of the world are on a canvas, whose middle is (0, 0).</summary>
public static class PellorMath
{
    public static Bounds WorldBoundsToScreenBounds(Bounds bounds, Camera camera) => new(camera.WorldToScreen(bounds.Min), camera.WorldToScreen(bounds.Max));

    public static Bounds RectTransformToWorldBounds(UiRect rect)
    {
        var (min, max) = (rect.Rect.Position, rect.Rect.Position + rect.Rect.Size);
        Vector3 Corner(float x, float y) => rect.Node.TransformPoint(new(x, y, 0));
        // Starts from a real corner, so that the world's origin isn't drawn in. All four corners
        // count, since in a rotated rectangle any of them can be outermost.
        var first = Corner(min.X, min.Y);
        return new Bounds(first, first).Including(Corner(min.X, max.Y)).Including(Corner(max.X, max.Y)).Including(Corner(max.X, min.Y));
    }

    public static Vector3 ScreenToCanvasPosition(Canvas canvas, Vector2 screen) => ViewportToCanvasPosition(canvas, screen / UiScreen.PixelSize);

    /// <summary>From shares of the picture.</summary>
    public static Vector3 ViewportToCanvasPosition(Canvas canvas, Vector2 viewport) => new((viewport - new Vector2(0.5f)) * canvas.Rect.Size, 0);

    public static Vector3 WorldToCanvasPosition(Canvas canvas, Vector3 world, Camera camera)
    {
        // Only X and Y are used; the depth is dropped and the result has z = 0.
        var viewport = camera.WorldToViewport(world);
        return ViewportToCanvasPosition(canvas, new(viewport.X, viewport.Y));
    }
}
