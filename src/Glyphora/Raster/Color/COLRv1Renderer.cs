using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// Draws glyphs that are described as a tree of paints: shapes filled with colours and gradients, moved, combined and nested. It works on one
/// face, which must stay at the wanted pixel size meanwhile.
/// </summary>
sealed partial class COLRv1Renderer(nint face)
{
    const float FIXED_26_6_DIVISOR = 64;
    const uint Transparent = 0;

    nint blCtx;

    /// <summary>Makes the glyph smaller when it doesn't fit the size; the scale tells how much. The pixels are premultiplied, and rented.</summary>
    public bool TryRenderGlyph(uint glyph, int pixelSize, FT.FT_OpaquePaint root, out ColorFontCore.RenderedGlyphData rendered)
    {
        rendered = new() { width = pixelSize, height = pixelSize, bearingY = pixelSize, renderScale = 1, renderedByCOLRv1 = true };
        if (FT.GetColorGlyphClipBox(face, glyph, out var box) || TryMeasureBeyondSquare(root, pixelSize, out box))
        {
            (rendered.bearingX, rendered.bearingY) = (box.bottom_left_x / FIXED_26_6_DIVISOR, box.top_right_y / FIXED_26_6_DIVISOR);
            var (width, height) = ((box.top_right_x - box.bottom_left_x) / FIXED_26_6_DIVISOR, (box.top_right_y - box.bottom_left_y) / FIXED_26_6_DIVISOR);
            if (Math.Max(width, height) > pixelSize) rendered.renderScale = pixelSize / Math.Max(width, height);
            rendered.width = Ceiling(width * rendered.renderScale);
            rendered.height = Ceiling(height * rendered.renderScale);
        }
        rendered.advanceX = rendered.width;
        rendered.rgbaPixels = Draw(root, rendered);
        return rendered.rgbaPixels is not null;

        int Ceiling(float size) => (int)MathF.Ceiling(size) is var whole and > 0 ? whole : pixelSize;
    }

    /// <summary>
    /// A font need not say how far its glyphs reach, and most emoji hang below the line. Tells the bounds of one that leaves the square on the line.
    /// </summary>
    bool TryMeasureBeyondSquare(FT.FT_OpaquePaint root, int pixelSize, out FT.FT_ClipBox box)
    {
        box = default;
        var side = 3 * pixelSize;
        if (Draw(root, new() { width = side, height = side, bearingX = -pixelSize, bearingY = 2 * pixelSize, renderScale = 1 }) is not { } pixels) return false;
        var (left, top, right, bottom) = (side, side, 0, 0);
        var colors = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan(0, side * side * 4));
        for (var y = 0; y < side; y++)
        {
            var row = colors.Slice(y * side, side);
            if (row.IndexOfAnyExcept(Transparent) is var first and >= 0)
                (left, top, right, bottom) = (Math.Min(left, first), Math.Min(top, y), Math.Max(right, row.LastIndexOfAnyExcept(Transparent) + 1), y + 1);
        }
        ArrayPool<byte>.Return(pixels);
        // Round letters pass the line by a part of a pixel.
        if (right == 0 || Math.Min(left, top) >= pixelSize - 1 && Math.Max(right, bottom) <= 2 * pixelSize + 1) return false;
        box.bottom_left_x = (left - pixelSize) * (int)FIXED_26_6_DIVISOR;
        box.bottom_left_y = (2 * pixelSize - bottom) * (int)FIXED_26_6_DIVISOR;
        box.top_right_x = (right - pixelSize) * (int)FIXED_26_6_DIVISOR;
        box.top_right_y = (2 * pixelSize - top) * (int)FIXED_26_6_DIVISOR;
        return true;
    }

    /// <summary>The pixels of what the target's measures show, or null.</summary>
    byte[]? Draw(FT.FT_OpaquePaint root, in ColorFontCore.RenderedGlyphData target)
    {
        var image = BL.ImageCreate(target.width, target.height, BL.FORMAT_PRGB32);
        if (image == 0)
        {
            CatZones.emoji.MeowError("[COLRv1] Failed to create an image");
            return null;
        }
        try
        {
            Paint(image, root, target);
            var data = BL.ImageGetData(image, out var stride);
            if (data != 0) return CopyPixels(data, stride, target.width, target.height);
            CatZones.emoji.MeowError("[COLRv1] Failed to get image data");
            return null;
        }
        finally
        {
            BL.ImageDestroy(image);
        }
    }

    void Paint(nint image, FT.FT_OpaquePaint root, in ColorFontCore.RenderedGlyphData target)
    {
        blCtx = BL.ContextCreate(image);
        try
        {
            BL.ContextSetCompOp(blCtx, BL.COMP_OP_SRC_COPY);
            BL.ContextSetFillStyleRgba32(blCtx, Transparent);
            BL.ContextFillAll(blCtx);
            BL.ContextSetCompOp(blCtx, BL.COMP_OP_SRC_OVER);

            // Glyphs count upwards, images downwards.
            BL.ContextScale(blCtx, target.renderScale, -target.renderScale);
            BL.ContextTranslate(blCtx, -target.bearingX, -target.bearingY);
            (pendingGlyphPath, gradient, paintDepth, compositeDepth) = (0, System.Numerics.Matrix3x2.Identity, 0, 0);
            RenderPaint(root);
            BL.ContextEnd(blCtx);
        }
        finally
        {
            BL.ContextDestroy(blCtx);
            blCtx = 0;
        }
    }

    static unsafe byte[] CopyPixels(nint data, int stride, int width, int height)
    {
        var pixels = ArrayPool<byte>.Rent(checked(width * height * 4));
        var target = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (var y = 0; y < height; y++)
        {
            var row = (uint*)(data + (nint)y * stride);
            for (var x = 0; x < width; x++)
            {
                var pixel = row[x];
                target[y * width + x] = pixel & 0xFF00FF00 | (pixel & 0xFF) << 16 | pixel >> 16 & 0xFF;
            }
        }
        return pixels;
    }
}
