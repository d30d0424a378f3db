namespace Zarnock.Engine.Drawing;

public enum TextureFilter
{
    Point,
    Bilinear,
    /// <summary>Also blends between two mip levels.</summary>
    Trilinear,
}
