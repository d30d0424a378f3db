namespace Zarnock.Engine.Drawing;

/// <summary>A texture that can be drawn into, with its own depth and stencil buffer when asked for.</summary>
public sealed class RenderTarget : Texture
{
    /// <param name="depthBits">0 for none; 16 or 24, the latter with 8 bits of stencil.</param>
    public RenderTarget(int width, int height, int depthBits = 0, TextureFormat format = TextureFormat.Rgba8, int layers = 0, int mips = 1,
        string name = "") : base(width, height, format, layers, mips, name: name)
    {
        if (depthBits is not (0 or 16 or 24)) throw new ArgumentOutOfRangeException(nameof(depthBits), depthBits, "Depth is 0, 16 or 24 bits.");
        DepthBits = depthBits;
    }

    public int DepthBits { get; }
    public bool HasStencil => DepthBits == 24;
}
