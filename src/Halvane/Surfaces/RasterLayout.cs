using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The pixels that cover a rectangle of some plane, and the texture that holds them. The default one has none.</summary>
public readonly record struct RasterLayout
{
    /// <param name="bounds">Grows outward to the grid of pixels.</param>
    /// <param name="density">Pixels to a unit of the plane.</param>
    /// <param name="origin">A point where pixels meet.</param>
    /// <param name="border">Pixels that stay empty on each side, for filters to read.</param>
    public RasterLayout(Rect bounds, Vector2 density, Vector2 origin, int border)
    {
        if (!ImageBounds.IsFinite(bounds) || ImageBounds.IsEmpty(bounds))
            throw new ArgumentOutOfRangeException(nameof(bounds), "Raster bounds must be finite and positive.");
        if (!IsFinite(density) || density is not { X: > 0, Y: > 0 })
            throw new ArgumentOutOfRangeException(nameof(density), "Raster density must be finite and positive.");
        if (!IsFinite(origin)) throw new ArgumentOutOfRangeException(nameof(origin));
        ArgumentOutOfRangeException.ThrowIfNegative(border);

        var limit = Gpu.Current.Limits.MaxTextureSize;
        var (x, width) = Cover(bounds.X, bounds.Width, origin.X, density.X);
        var (y, height) = Cover(bounds.Y, bounds.Height, origin.Y, density.Y);
        if (!(Math.Max(width, height) <= limit && Math.Min(width, height) > 2.0 * border))
            throw new InvalidOperationException(
                $"The required {width} by {height} raster cannot be represented within the device texture limit of {limit}.");

        (Density, Origin, Border, Size) = (density, origin, border, new((int)width, (int)height));
        Capacity = new(Quantize(Size.X, limit), Quantize(Size.Y, limit));
        Bounds = new((float)x, (float)y, (float)(width / density.X), (float)(height / density.Y));
        if (!ImageBounds.IsFinite(Bounds))
            throw new InvalidOperationException("The raster bounds and filtering border exceed representable plane coordinates.");

        (double Start, double Pixels) Cover(double start, double length, double anchor, double scale)
        {
            var first = Math.Floor((start - anchor) * scale) - border;
            return (first / scale + anchor, Math.Ceiling((start + length - anchor) * scale) + border - first);
        }

        static bool IsFinite(Vector2 v) => float.IsFinite(v.X) && float.IsFinite(v.Y);
    }

    /// <summary>What the pixels cover, with the border.</summary>
    public Rect Bounds { get; }

    public Vector2 Density { get; }
    public Vector2 Origin { get; }

    /// <summary>The pixels in use, with the border.</summary>
    public Vector2Int Size { get; }

    /// <summary>The size of the texture.</summary>
    public Vector2Int Capacity { get; }

    public int Border { get; }
    public bool IsPopulated => Capacity is { X: > 0, Y: > 0 };

    public Matrix4x4 PlaneToTexture => IsPopulated
        ? Matrix4x4.CreateTranslation(-Bounds.X, -Bounds.Y, 0) * Matrix4x4.CreateScale(Density.X / Capacity.X, Density.Y / Capacity.Y, 1)
        : Matrix4x4.Identity;

    public Rect UvRect => IsPopulated ? new(0, 0, (float)Size.X / Capacity.X, (float)Size.Y / Capacity.Y) : default;
    public Rect Viewport => new(0, 0, Size.X, Size.Y);
    public Rect ContentViewport => new(Border, Border, Size.X - 2 * Border, Size.Y - 2 * Border);

    /// <summary>Rounds up by a few percent, so that a picture that changes its size a little keeps its texture.</summary>
    public static int Quantize(int size, int limit)
    {
        var step = (int)Math.Clamp(BitOperations.RoundUpToPowerOf2((uint)size) / 32, 1, 64);
        return Math.Min((size + step - 1) / step * step, limit);
    }
}
