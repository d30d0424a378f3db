/*
 * Reads a colour glyph step by step for a caller that walks its paints. The walk starts at
 * GetColorGlyphPaint, asks GetPaintFormat for each node, and calls the getter for that format,
 * which gives the node's values and its child paints. Layers and colour stops come one at a time
 * through iterators that the caller holds. Each getter clears its results before the face is
 * checked, so with an unusable face it returns false and neutral values.
 */
namespace Halvane;

// Colour glyphs: a tree of opaque paints, whose format tells which getter reads it.
static unsafe partial class FT
{
    /// <summary>
    /// Probes glyph 0 and drops both details; only the returned flag counts.
    /// </summary>
    public static bool HasCOLRTable(nint face) => IsUsable(face) && GlyphoraNative.gy_colr_debug_glyph_paint(face, 0, out _, out _);

    public static bool GetPaletteData(nint face, out FT_Palette_Data palette)
    {
        palette = default;
        // FreeType functions return an error code, so 0 means success here, whereas the gy_colr
        // functions return a flag.
        return IsUsable(face) && GlyphoraNative.gy_ft_palette_data_get(face, out palette) == 0;
    }

    /// <summary>The colours stay valid until the next call on this face.</summary>
    public static bool SelectPalette(nint face, ushort index, out nint colors)
    {
        colors = 0;
        return IsUsable(face) && GlyphoraNative.gy_ft_palette_select(face, index, out colors) == 0;
    }

    /// <summary>
    /// Without a palette the answer is transparent black. The index must be below
    /// num_palette_entries; the COLR value 0xFFFF means the text colour and has no entry, so it
    /// must be handled before this call.
    /// </summary>
    public static FT_Color GetPaletteColor(nint colors, int index) => colors == 0 ? default : ((FT_Color*)colors)[index];

    /// <summary>The root paint; with the root transform it scales from font units to the pixel size that is set.</summary>
    public static bool GetColorGlyphPaint(nint face, uint glyph, bool withRootTransform, out FT_OpaquePaint paint)
    {
        paint = default;
        return IsUsable(face) && GlyphoraNative.gy_colr_get_glyph_paint(face, glyph, withRootTransform, out paint);
    }

    /// <summary>
    /// False also when the glyph has no clip box, which is no error: the extent must then come from
    /// elsewhere.
    /// </summary>
    public static bool GetColorGlyphClipBox(nint face, uint glyph, out FT_ClipBox box)
    {
        box = default;
        return IsUsable(face) && GlyphoraNative.gy_colr_get_clipbox(face, glyph, out box);
    }

    /// <summary>
    /// The -1 for an unusable face equals none of the FT_COLR_PAINTFORMAT values, so a switch over
    /// them falls to its default.
    /// </summary>
    public static int GetPaintFormat(nint face, FT_OpaquePaint paint) =>
        IsUsable(face) ? GlyphoraNative.gy_colr_get_paint_format(face, paint) : -1;

    /// <summary>
    /// Alpha is 2.14 fixed point, so 16384 is opaque and 8192 is half. COLR multiplies it with the
    /// alpha of the palette entry.
    /// </summary>
    public static bool GetPaintSolid(nint face, FT_OpaquePaint paint, out ushort paletteIndex, out int alpha)
    {
        (paletteIndex, alpha) = (0, 0);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_solid(face, paint, out paletteIndex, out alpha);
    }

    /// <summary>
    /// Gives only the iterator; pass it to GetPaintLayers until that returns false. The layers come
    /// from the bottom up, so painting them in this order stacks them rightly.
    /// </summary>
    public static bool GetPaintColrLayers(nint face, FT_OpaquePaint paint, out FT_LayerIterator layers)
    {
        layers = default;
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_layers(face, paint, out layers);
    }

    /// <summary>The next layer; false after the last.</summary>
    public static bool GetPaintLayers(nint face, ref FT_LayerIterator layers, out FT_OpaquePaint child)
    {
        child = default;
        return IsUsable(face) && GlyphoraNative.gy_colr_get_next_layer(face, ref layers, out child);
    }

    /// <summary>
    /// The glyph's outline is the shape, and the child is what fills it.
    /// </summary>
    public static bool GetPaintGlyph(nint face, FT_OpaquePaint paint, out uint glyph, out FT_OpaquePaint child)
    {
        (glyph, child) = (0, default);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_glyph(face, paint, out glyph, out child);
    }

    /// <summary>
    /// Names another colour glyph and not an outline, so there is no child: its paints start at
    /// GetColorGlyphPaint.
    /// </summary>
    public static bool GetPaintColrGlyph(nint face, FT_OpaquePaint paint, out uint glyph)
    {
        glyph = 0;
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_colr_glyph(face, paint, out glyph);
    }

    public static bool GetPaintTranslate(nint face, FT_OpaquePaint paint, out int dx, out int dy, out FT_OpaquePaint child)
    {
        (dx, dy, child) = (0, 0, default);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_translate(face, paint, out dx, out dy, out child);
    }

    /// <summary>
    /// Scales are 16.16 fixed point, with 65536 for 1. The centre stays in place: around 100, a
    /// scale of 2 sends 110 to 100 + 2 * 10 = 120. After false the scales are 0 and would flatten
    /// the child, so check the result first.
    /// </summary>
    public static bool GetPaintScale(
        nint face, FT_OpaquePaint paint, out int scaleX, out int scaleY, out int centerX, out int centerY, out FT_OpaquePaint child)
    {
        (scaleX, scaleY, centerX, centerY, child) = (0, 0, 0, 0, default);
        return IsUsable(face)
            && GlyphoraNative.gy_colr_get_paint_scale(face, paint, out scaleX, out scaleY, out centerX, out centerY, out child);
    }

    /// <summary>The angle counts whole turns.</summary>
    public static bool GetPaintRotate(nint face, FT_OpaquePaint paint, out int angle, out int centerX, out int centerY, out FT_OpaquePaint child)
    {
        (angle, centerX, centerY, child) = (0, 0, 0, default);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_rotate(face, paint, out angle, out centerX, out centerY, out child);
    }

    /// <summary>The angles count whole turns.</summary>
    public static bool GetPaintSkew(
        nint face, FT_OpaquePaint paint, out int skewX, out int skewY, out int centerX, out int centerY, out FT_OpaquePaint child)
    {
        (skewX, skewY, centerX, centerY, child) = (0, 0, 0, 0, default);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_skew(face, paint, out skewX, out skewY, out centerX, out centerY, out child);
    }

    public static bool GetPaintTransform(nint face, FT_OpaquePaint paint, out FT_Affine23 affine, out FT_OpaquePaint child)
    {
        (affine, child) = (default, default);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_transform(face, paint, out affine, out child);
    }

    /// <summary>
    /// The mode is one of the FT_COLR_COMPOSITE values. The backdrop is painted first, and the
    /// source is then combined with it.
    /// </summary>
    public static bool GetPaintComposite(nint face, FT_OpaquePaint paint, out int mode, out FT_OpaquePaint backdrop, out FT_OpaquePaint source)
    {
        (mode, backdrop, source) = (0, default, default);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_composite(face, paint, out mode, out backdrop, out source);
    }

    /// <summary>
    /// The third point turns the gradient: colours run from p0 to the projection of p1 on the line
    /// through p0 at right angles to p0-p2. With p0 (0,0), p1 (10,10) and p2 (0,5), they end at
    /// (10,0). BL takes two points, so this must be worked out first.
    /// </summary>
    public static bool GetPaintLinearGradient(
        nint face, FT_OpaquePaint paint, out int p0x, out int p0y, out int p1x, out int p1y, out int p2x, out int p2y, out int extend,
        out FT_ColorStopIterator stops)
    {
        (p0x, p0y, p1x, p1y, p2x, p2y, extend, stops) = (0, 0, 0, 0, 0, 0, 0, default);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_linear_gradient(
            face, paint, out p0x, out p0y, out p1x, out p1y, out p2x, out p2y, out extend, out stops);
    }

    /// <summary>
    /// The colours run from circle 0 to circle 1. The extend mode has the same numbers as in BL.
    /// </summary>
    public static bool GetPaintRadialGradient(
        nint face, FT_OpaquePaint paint, out int c0x, out int c0y, out int r0, out int c1x, out int c1y, out int r1, out int extend,
        out FT_ColorStopIterator stops)
    {
        (c0x, c0y, r0, c1x, c1y, r1, extend, stops) = (0, 0, 0, 0, 0, 0, 0, default);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_radial_gradient(
            face, paint, out c0x, out c0y, out r0, out c1x, out c1y, out r1, out extend, out stops);
    }

    /// <summary>The angles are radians in 16.16 fixed point.</summary>
    public static bool GetPaintSweepGradient(
        nint face, FT_OpaquePaint paint, out int cx, out int cy, out int startAngle, out int endAngle, out int extend, out FT_ColorStopIterator stops)
    {
        (cx, cy, startAngle, endAngle, extend, stops) = (0, 0, 0, 0, 0, default);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_paint_sweep_gradient(
            face, paint, out cx, out cy, out startAngle, out endAngle, out extend, out stops);
    }

    /// <summary>The next colour stop; false after the last.</summary>
    public static bool GetColorStop(nint face, ref FT_ColorStopIterator stops, out int offset, out ushort paletteIndex, out int alpha)
    {
        (offset, paletteIndex, alpha) = (0, 0, 0);
        return IsUsable(face) && GlyphoraNative.gy_colr_get_colorstop(face, ref stops, out offset, out paletteIndex, out alpha);
    }
}
