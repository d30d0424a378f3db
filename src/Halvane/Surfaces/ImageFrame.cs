using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>A picture that was drawn, and where it lies in the plane of whoever has this.</summary>
public readonly record struct ImageFrame(RenderTarget? Texture, RasterLayout Layout, Rect Bounds, Matrix4x4 PlaneToTexture)
{
    public ImageFrame(RenderSurface surface) : this(surface.Texture, surface.Layout, surface.Layout.Bounds, surface.Layout.PlaneToTexture) { }

    /// <summary>The same picture in another plane.</summary>
    public ImageFrame Transformed(in Matrix4x4 imageToPlane)
    {
        var flat = ImageBounds.PlaneTransform(imageToPlane);
        return this with { Bounds = ImageBounds.Transform(flat, Bounds), PlaneToTexture = ImageBounds.Inverse(flat) * PlaneToTexture };
    }
}
