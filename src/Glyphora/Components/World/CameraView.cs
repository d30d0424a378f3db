using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>What a camera sees of a rectangle in the world.</summary>
static class CameraView
{
    /// <summary>The part of the rectangle's plane that is in view, in its own space. False where the plane reaches the horizon.</summary>
    public static bool TryProject(Camera camera, UiRect target, out Rect view)
    {
        var pixels = camera.PixelRect;
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        view = default;
        foreach (var corner in (ReadOnlySpan<Vector2>)[pixels.Position, new(pixels.XMin, pixels.YMax), new(pixels.XMax, pixels.YMin), new(pixels.XMax, pixels.YMax)])
        {
            if (!target.TryGetLocalPoint(corner, camera, out var local)) return false;
            (min, max) = (Vector2.Min(min, local), Vector2.Max(max, local));
        }
        view = Rect.FromMinMax(min, max);
        return true;
    }

    /// <summary>How many pixels a unit of the rectangle takes at its distance.</summary>
    public static float PixelsPerUnit(Camera camera, UiRect target)
    {
        var node = target.Node;
        var distance = Math.Max(Vector3.Dot(node.Position - camera.Node.Position, camera.Forward), 1e-4f);
        var height = 2 * (camera.IsOrthographic ? camera.OrthographicSize : distance * MathF.Tan(camera.FieldOfView / 2 * MathF.PI / 180));
        return height > 0 ? node.LossyScale.Y * Math.Max(camera.PixelRect.Height, 1) / height : float.PositiveInfinity;
    }

    /// <summary>The camera whose picture the player sees a node in, or null.</summary>
    public static Camera? FindFor(Node node)
    {
        Camera? found = null;
        foreach (var camera in Camera.All)
        {
            if (!camera.Sees(node)) continue;
            if (found is null || (camera.Target is null, camera.Order).CompareTo((found.Target is null, found.Order)) > 0) found = camera;
        }
        return found;
    }
}
