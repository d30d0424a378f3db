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
        if (FT.GetColorGlyphClipBox(face, glyph, out var box))
        {
            (rendered.bearingX, rendered.bearingY) = (box.bottom_left_x / FIXED_26_6_DIVISOR, box.top_right_y / FIXED_26_6_DIVISOR);
            var (width, height) = ((box.top_right_x - box.bottom_left_x) / FIXED_26_6_DIVISOR, (box.top_right_y - box.bottom_left_y) / FIXED_26_6_DIVISOR);
            if (Math.Max(width, height) > pixelSize) rendered.renderScale = pixelSize / Math.Max(width, height);
            rendered.width = Ceiling(width * rendered.renderScale);
            rendered.height = Ceiling(height * rendered.renderScale);
        }
        rendered.advanceX = rendered.width;

        var image = BL.ImageCreate(rendered.width, rendered.height, BL.FORMAT_PRGB32);
        if (image == 0)
        {
            CatZones.emoji.MeowError("[COLRv1] Failed to create an image");
            return false;
        }
        try
        {
            Draw(image, root, rendered);
            var data = BL.ImageGetData(image, out var stride);
            if (data != 0) rendered.rgbaPixels = CopyPixels(data, stride, rendered.width, rendered.height);
            else CatZones.emoji.MeowError("[COLRv1] Failed to get image data");
            return data != 0;
        }
        finally
        {
            BL.ImageDestroy(image);
        }

        int Ceiling(float size) => (int)MathF.Ceiling(size) is var whole and > 0 ? whole : pixelSize;
    }

    void Draw(nint image, FT.FT_OpaquePaint root, in ColorFontCore.RenderedGlyphData target)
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
