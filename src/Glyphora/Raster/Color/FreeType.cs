namespace Halvane;

/// <summary>Colour glyphs as the font rasteriser draws them by itself: bitmap strikes, images and plain colour layers.</summary>
static class FreeType
{
    /// <summary>The strike whose height comes nearest; the first of equals. -1 for a font without strikes.</summary>
    public static int NearestStrike(nint face, int pixelSize)
    {
        var sizes = FT.GetAllFixedSizes(face);
        return sizes is [] ? -1 : sizes.Index().MinBy(size => Math.Abs(size.Item - pixelSize)).Index;
    }

    public static bool SetPixelSize(nint face, int strike, int pixelSize) =>
        strike >= 0 ? FT.SelectFixedSize(face, strike) : FT.SetPixelSize(face, pixelSize);

    /// <summary>At the size that is set. The pixels are premultiplied, and rented.</summary>
    public static bool TryRenderGlyph(nint face, uint glyph, out ColorFontCore.RenderedGlyphData rendered)
    {
        rendered = default;
        if (!FT.LoadGlyph(face, glyph, FT.LOAD_COLOR | FT.LOAD_RENDER) && !FT.LoadGlyph(face, glyph, FT.LOAD_RENDER)
            && !(FT.LoadGlyph(face, glyph, FT.LOAD_DEFAULT) && FT.RenderGlyph(face, FT.RENDER_MODE_NORMAL))) return false;
        var bitmap = FT.GetBitmapData(face);
        if (bitmap.width < 1 || bitmap.height < 1) return false;

        var pixels = ArrayPool<byte>.Rent(checked(bitmap.width * bitmap.height * 4));
        if (!FT.CopyBitmapAsRGBA(face, pixels))
        {
            ArrayPool<byte>.Return(pixels);
            return false;
        }
        var metrics = FT.GetGlyphMetrics(face);
        rendered = new()
        {
            width = bitmap.width, height = bitmap.height, bearingX = metrics.bearingX, bearingY = FT.GetBitmapTop(face), advanceX = metrics.advanceX / 64f,
            renderScale = 1, rgbaPixels = pixels,
        };
        return true;
    }

    public static string GetColorFormatDescription(nint face)
    {
        var info = FT.GetFaceInfo(face);
        var formats = new List<string>();
        if (info.HasSVG) formats.Add("SVG (requires external renderer)");
        if (info.HasSbix) formats.Add("SBIX (Apple PNG bitmaps)");
        if (info.HasColor && formats is []) formats.Add(info.numFixedSizes > 0 ? "CBDT/CBLC (Google PNG bitmaps)" : "COLR/CPAL (vector layers)");
        if (formats is []) formats.Add(info.numFixedSizes > 0 ? "Bitmap (no color)" : "Outline only (no color)");
        return string.Join(" + ", formats);
    }
}
