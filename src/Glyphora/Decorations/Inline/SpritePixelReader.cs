using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Gets a sprite's pixels back from the graphics card, by drawing it. For the main thread.</summary>
static class SpritePixelReader
{
    /// <summary>Four bytes for each pixel, the top row first, in an array from the pool. A large sprite is made smaller.</summary>
    public static byte[] Read(Sprite sprite, int maxSize, out int width, out int height)
    {
        var size = Vector2.Max(sprite.TexelRect.Size, Vector2.One);
        size = Vector2.Max(Vector2.Round(size * Math.Min(1, maxSize / Math.Max(size.X, size.Y))), Vector2.One);
        (width, height) = ((int)size.X, (int)size.Y);

        // Upside down, since a target begins with its bottom row.
        var (quad, uv) = (new MeshBuilder(), sprite.UvRect);
        quad.AddQuad(new(-1, -1, 2, 2), uv with { Y = uv.YMax, Height = -uv.Height }, TextPaint.White);
        using var mesh = new Mesh("Glyphora Sprite Readback");
        quad.Fill(mesh);
        var properties = new PropertyBlock();
        properties.SetTexture(ShaderIds.MainTexture, sprite.Texture);

        using var target = new RenderTarget(width, height, name: mesh.Name);
        var commands = new CommandList(mesh.Name);
        commands.SetTarget(target);
        commands.Clear(default(Color));
        commands.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Identity);
        commands.Draw(mesh, Matrix4x4.Identity, UiMaterials.Default, properties: properties);
        Gpu.Current.Execute(commands);

        var pixels = ArrayPool<byte>.Rent(4 * width * height);
        Gpu.Current.Read(target, new(0, 0, width, height), pixels.AsSpan(0, 4 * width * height));
        return pixels;
    }
}
