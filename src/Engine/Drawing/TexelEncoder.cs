/*
 * Turns up to four colour channels into a texel's bytes, in the order X, Y, Z, W; the span must
 * have room for the format's size.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Zarnock.Engine.Drawing;

/// <summary>Writes a colour as the bytes of a texel.</summary>
static class TexelEncoder
{
    /// <returns>The number of bytes written.</returns>
    public static int Encode(TextureFormat format, Vector4 color, Span<byte> texel)
    {
        var size = format.BytesPerTexel();
        for (var i = 0; i < 4; i++)
        {
            switch (format)
            {
                case TextureFormat.Rgba32F:
                    MemoryMarshal.Write(texel[(4 * i)..], color[i]);
                    break;
                // The guard drops channels that the format lacks: R16F has 2 bytes, so only
                // channel 0 is written.
                case TextureFormat.R16F or TextureFormat.Rgba16F when 2 * i < size:
                    MemoryMarshal.Write(texel[(2 * i)..], (Half)color[i]);
                    break;
                case TextureFormat.R8 or TextureFormat.Rg8 or TextureFormat.Rgba8 or TextureFormat.Rgba8Srgb when i < size:
                    // Clamped first, since a byte can't hold more: 0.5 gives 127.5 and rounds to
                    // 128, 1.7 gives 255.
                    texel[i] = (byte)MathF.Round(Math.Clamp(color[i], 0, 1) * 255);
                    break;
            }
        }
        return size;
    }
}
