using System.Numerics;

namespace Halvane;

/// <summary>A shape of lines and curves, as FreeType keeps it.</summary>
sealed class PainterPath
{
    public nint Library { get; set; }
    public Vector2[] Points { get; set; } = [];
    public byte[] Tags { get; set; } = [];
    public ushort[] Contours { get; set; } = [];

    /// <summary>Tells how much of each pixel lies within the shape. False for an empty one.</summary>
    public bool Cover(byte[] coverage, int width, int height, Matrix3x2 transform) =>
        Points.Length > 0 && GlyphoraNative.CoverPath(this, coverage, width, height, transform);
}
