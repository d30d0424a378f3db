using Silk.NET.OpenGL;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>The driver's words for a texture format.</summary>
readonly record struct GLFormat(InternalFormat Internal, PixelFormat Pixels, PixelType Type)
{
    public static GLFormat Of(TextureFormat format) => format switch
    {
        TextureFormat.R8 => new(InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
        TextureFormat.Rg8 => new(InternalFormat.RG8, PixelFormat.RG, PixelType.UnsignedByte),
        // Colours blend as they are stored, so the card must not decode them.
        TextureFormat.Rgba8 or TextureFormat.Rgba8Srgb => new(InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
        TextureFormat.R16F => new(InternalFormat.R16f, PixelFormat.Red, PixelType.HalfFloat),
        TextureFormat.Rgba16F => new(InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
        TextureFormat.Rgba32F => new(InternalFormat.Rgba32f, PixelFormat.Rgba, PixelType.Float),
        _ => throw new ArgumentOutOfRangeException(nameof(format), format, null),
    };
}
