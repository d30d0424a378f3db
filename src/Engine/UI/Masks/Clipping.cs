using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>What masks of all kinds share.</summary>
public static class Clipping
{
    /// <summary>The common part of several masks, in the space of the root canvas; not valid when nothing is left.</summary>
    public static Rect Combine(IReadOnlyList<RectMask> masks, out bool isValid)
    {
        if (masks.Count == 0)
        {
            isValid = false;
            return default;
        }
        var clip = masks[0].CanvasRect;
        var (min, max) = (clip.Position, clip.Position + clip.Size);
        for (var i = 1; i < masks.Count; i++)
        {
            clip = masks[i].CanvasRect;
            min = Vector2.Max(min, clip.Position);
            max = Vector2.Min(max, clip.Position + clip.Size);
        }
        isValid = max.X > min.X && max.Y > min.Y;
        return isValid ? Engine.Rect.FromMinMax(min, max) : default;
    }

    /// <summary>The bounds that a rectangle of a node has in the space of the root canvas, or in the world when there is none.</summary>
    public static Rect ToRootCanvas(Node node, Rect rect)
    {
        var matrix = node.LocalToWorld;
        if (Canvas.Above(node)?.RootCanvas is { } root && Matrix4x4.Invert(root.Node.LocalToWorld, out var toRoot)) matrix *= toRoot;
        var (x, y) = (new Vector2(matrix.M11, matrix.M12), new Vector2(matrix.M21, matrix.M22));
        var first = new Vector2(matrix.M41, matrix.M42) + x * rect.X + y * rect.Y;
        var (width, height) = (x * rect.Width, y * rect.Height);
        var min = first + Vector2.Min(width, Vector2.Zero) + Vector2.Min(height, Vector2.Zero);
        return new(min, Vector2.Abs(width) + Vector2.Abs(height));
    }

    /// <summary>How many stencil masks lie above a node, up to the canvas that it is drawn with.</summary>
    public static int StencilDepth(Node node)
    {
        var depth = 0;
        for (Node? at = node; at?.Rect is { } rect; at = at.Parent)
        {
            if (at != node && at.GetComponent<StencilMask>() is { IsMasking: true }) depth++;
            if (rect.Canvas is { IsDrawing: true }) break;
        }
        return depth;
    }

    /// <summary>Has every graphic below look for its masks again.</summary>
    internal static void RefreshBelow(Node node)
    {
        for (var i = 0; i < node.Children.Count; i++) Refresh(node.Children[i]);

        static void Refresh(Node node)
        {
            for (var i = 0; i < node.Components.Count; i++)
            {
                if (node.Components[i] is Graphic graphic) graphic.RefreshMasks();
                else if (node.Components[i] is RectMask mask) mask.FindMasks();
            }
            for (var i = 0; i < node.Children.Count; i++) Refresh(node.Children[i]);
        }
    }
}
