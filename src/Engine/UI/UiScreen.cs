using System.Numerics;

namespace Zarnock.Engine.UI;

/// <summary>
/// How the one world of all canvases lies on the screen. It is measured in units of the reference canvas, from the lower left corner of the
/// picture, which keeps its shape in the middle of any window: a resized window changes nothing in the world. A program that uses windows as they are sets
/// <see cref="PixelsPerUnit"/>.
/// </summary>
public static class UiScreen
{
    static readonly Vector2 s_standardSize = new(1080, 2332);
    static Vector2 s_pixelSize = s_standardSize;

    /// <summary>Raised after the size of the picture, or of a unit, changed.</summary>
    public static event Action? Resized;

    /// <summary>The size of a canvas for which the screens are drawn.</summary>
    public static Vector2 ReferenceSize => PixelsPerUnit is { } unit ? s_pixelSize / unit : s_standardSize;

    /// <summary>Has the canvases cover the whole window, whatever its shape, with units of this size. Null, as in the game, fits one shape into any window.</summary>
    public static float? PixelsPerUnit
    {
        get;
        set
        {
            if (field == value) return;
            if (value <= 0) throw new ArgumentOutOfRangeException(nameof(value), value, "A unit has a size.");
            field = value;
            Resized?.Invoke();
        }
    }

    /// <summary>The size of the window's picture.</summary>
    public static Vector2 PixelSize
    {
        get => s_pixelSize;
        set
        {
            value = Vector2.Max(value, Vector2.One);
            if (s_pixelSize == value) return;
            s_pixelSize = value;
            Resized?.Invoke();
        }
    }

    /// <summary>Pixels for each unit.</summary>
    public static float Scale => PixelsPerUnit ?? Math.Min(s_pixelSize.X / ReferenceSize.X, s_pixelSize.Y / ReferenceSize.Y);

    /// <summary>The pixels that the canvases cover.</summary>
    public static Rect Viewport
    {
        get
        {
            var size = ReferenceSize * Scale;
            return new((s_pixelSize - size) / 2, size);
        }
    }

    /// <summary>The same to whole pixels, those that are only touched included.</summary>
    internal static Rect CoveredPixels
    {
        get
        {
            var (min, max) = (Viewport.Position, Viewport.Position + Viewport.Size);
            return Rect.FromMinMax(new(MathF.Floor(min.X), MathF.Floor(min.Y)), new(MathF.Ceiling(max.X), MathF.Ceiling(max.Y)));
        }
    }

    public static Vector2 ToScreen(Vector3 world) => Viewport.Position + new Vector2(world.X, world.Y) * Scale;

    public static Vector3 ToWorld(Vector2 screen) => new((screen - Viewport.Position) / Scale, 0);
}
