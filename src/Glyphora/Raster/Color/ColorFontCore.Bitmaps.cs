/*
 * Shrinks pictures that exceed the colour atlas's largest content size. FitForAtlas gets the new
 * size from FitSize, lets ResizeBitmap fill a rented array and swaps it into the picture, whose
 * old pixels it releases.
 */
using System.Runtime.InteropServices;

namespace Halvane;

partial class ColorFontCore
{
    /// <summary>
    /// The number 1 in 16.16 fixed point.
    /// </summary>
    const int One = 65536;

    /// <summary>A strike may be larger than the atlas's tiles.</summary>
    void FitForAtlas(ref RenderedGlyphData picture)
    {
        // COLRv1 pictures were already held to the wanted size while drawing, and without a colour
        // tile there is no limit to meet.
        if (picture.renderedByCOLRv1 || !KeepsColorTile) return;
        var maxSize = ColorAtlas.MaxContentSize;
        var (width, height) = FitSize(picture.width, picture.height, maxSize);
        if ((width, height) == (picture.width, picture.height)) return;
        // The rented array may be longer than asked; width and height tell how much of it counts.
        var resized = ArrayPool<byte>.Rent(width * height * 4);
        ResizeBitmap(picture.rgbaPixels!, picture.width, picture.height, resized, width, height);
        picture.Release();
        (picture.rgbaPixels, picture.width, picture.height) = (resized, width, height);
    }

    internal static (int Width, int Height) FitSize(int width, int height, int maxSize)
    {
        var (longer, shorter) = (Math.Max(width, height), Math.Min(width, height));
        if (longer <= maxSize) return (width, height);
        // Rounds to nearest and keeps at least one texel: 136 x 128 with a limit of 128 gives
        // (16384 + 68) / 136 = 120, so 128 x 120.
        var fitted = Math.Max(1, (shorter * maxSize + longer / 2) / longer);
        return width >= height ? (maxSize, fitted) : (fitted, maxSize);
    }

    /// <summary>Blends the four nearest texels, in 16.16 fixed point.</summary>
    internal static void ResizeBitmap(ReadOnlySpan<byte> source, int sw, int sh, Span<byte> target, int tw, int th)
    {
        var from = MemoryMarshal.Cast<byte, uint>(source);
        var to = MemoryMarshal.Cast<byte, uint>(target);
        for (var y = 0; y < th; y++)
        {
            var (y0, y1, fy) = Sample(y, sh, th);
            for (var x = 0; x < tw; x++)
            {
                var (x0, x1, fx) = Sample(x, sw, tw);
                var top = Blend(from[y0 * sw + x0], from[y0 * sw + x1], fx);
                var bottom = Blend(from[y1 * sw + x0], from[y1 * sw + x1], fx);
                to[y * tw + x] = Blend(top, bottom, fy);
            }
        }
    }

    static (int First, int Second, uint Share) Sample(int i, int sourceSize, int targetSize)
    {
        // Aligns texel centres, and clamps at the edges. From 4 texels to 2, i = 0 gives 131072 /
        // 2 - 32768 = 32768, halfway between texels 0 and 1. The product is a long because it
        // outgrows an int at ordinary sizes.
        var position = (int)Math.Clamp((long)sourceSize * (One / 2) * (2 * i + 1) / targetSize - One / 2, 0, (sourceSize - 1L) * One);
        var first = position >> 16;
        return (first, Math.Min(first + 1, sourceSize - 1), (uint)position & 0xFFFF);
    }

    static uint Blend(uint a, uint b, uint share)
    {
        uint result = 0;
        // Each byte is blended alone, so the channel order doesn't matter; adding a half rounds,
        // so 100 and 201 in equal shares give 151.
        for (var shift = 0; shift < 32; shift += 8)
            result |= ((One - share) * (a >> shift & 0xFF) + share * (b >> shift & 0xFF) + One / 2) >> 16 << shift;
        return result;
    }
}
