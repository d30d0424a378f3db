using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Halvane;

// The paint graph of COLR version 1 glyphs, read through FreeType.
static unsafe partial class GlyphoraNative
{
    const int ColorIncludeRootTransform = 0, ColorNoRootTransform = 1;

#pragma warning disable CS0649
    /// <summary>The format, then the union of all paints: every member starts at a pointer's alignment.</summary>
    struct Paint
    {
        public int Format;
        public PaintData Data;
    }

    [InlineArray(16)]
    struct PaintData
    {
        public nint First;
    }

    struct ColorIndex
    {
        public ushort PaletteIndex;
        public short Alpha;
    }

    struct ColorStop
    {
        public CLong Offset;
        public ColorIndex Color;
    }

    struct ColorLine
    {
        public int Extend;
        public FT.FT_ColorStopIterator Stops;
    }

    struct LinearGradient
    {
        public ColorLine Line;
        public Vector P0, P1, P2;
    }

    struct RadialGradient
    {
        public ColorLine Line;
        public Vector C0;
        public CLong R0;
        public Vector C1;
        public CLong R1;
    }

    struct SweepGradient
    {
        public ColorLine Line;
        public Vector Center;
        public CLong StartAngle, EndAngle;
    }

    struct PaintGlyph
    {
        public FT.FT_OpaquePaint Child;
        public uint Glyph;
    }

    /// <summary>A child paint and up to six numbers: what translate, scale, rotate, skew and transform have in common.</summary>
    struct PaintTransform
    {
        public FT.FT_OpaquePaint Child;
        public CLong A, B, C, D, E, F;
    }

    struct PaintComposite
    {
        public FT.FT_OpaquePaint Source;
        public int Mode;
        public FT.FT_OpaquePaint Backdrop;
    }

    struct ClipBox
    {
        public Vector BottomLeft, TopLeft, TopRight, BottomRight;
    }
#pragma warning restore CS0649

    [LibraryImport("freetype")]
    private static partial byte FT_Get_Color_Glyph_Paint(nint face, uint glyph, int rootTransform, FT.FT_OpaquePaint* paint);
    [LibraryImport("freetype")] private static partial byte FT_Get_Color_Glyph_ClipBox(nint face, uint glyph, ClipBox* box);
    [LibraryImport("freetype")] private static partial byte FT_Get_Paint(nint face, FT.FT_OpaquePaint opaque, Paint* paint);
    [LibraryImport("freetype")] private static partial byte FT_Get_Paint_Layers(nint face, FT.FT_LayerIterator* layers, FT.FT_OpaquePaint* paint);
    [LibraryImport("freetype")] private static partial byte FT_Get_Colorline_Stops(nint face, ColorStop* stop, FT.FT_ColorStopIterator* stops);
    [LibraryImport("freetype")] private static partial int FT_Load_Sfnt_Table(nint face, CULong tag, CLong offset, byte* buffer, CULong* length);

    static bool HasTable(nint face, uint tag)
    {
        var length = new CULong(0);
        return FT_Load_Sfnt_Table(face, new CULong(tag), new CLong(0), null, &length) == 0 && length.Value > 0;
    }

    /// <summary>Reads a paint as one member of the union; false, with zeros, when it has another format.</summary>
    static bool TryGet<T>(nint face, FT.FT_OpaquePaint paint, int format, out T value) where T : unmanaged
    {
        Paint read = default;
        var found = FT_Get_Paint(face, paint, &read) != 0 && read.Format == format;
        value = found ? *(T*)&read.Data : default;
        return found;
    }

    internal static bool gy_colr_debug_glyph_paint(nint face, uint glyph, out bool hasCpal, out bool hasPaint)
    {
        FT.FT_OpaquePaint paint = default;
        hasCpal = HasTable(face, HB.MakeTag('C', 'P', 'A', 'L'));
        hasPaint = FT_Get_Color_Glyph_Paint(face, glyph, ColorIncludeRootTransform, &paint) != 0;
        return HasTable(face, HB.MakeTag('C', 'O', 'L', 'R'));
    }

    internal static bool gy_colr_get_glyph_paint(nint face, uint glyph, bool withRootTransform, out FT.FT_OpaquePaint paint)
    {
        FT.FT_OpaquePaint root = default;
        var found = FT_Get_Color_Glyph_Paint(face, glyph, withRootTransform ? ColorIncludeRootTransform : ColorNoRootTransform, &root) != 0;
        paint = root;
        return found;
    }

    internal static bool gy_colr_get_clipbox(nint face, uint glyph, out FT.FT_ClipBox corners)
    {
        ClipBox box = default;
        var found = FT_Get_Color_Glyph_ClipBox(face, glyph, &box) != 0;
        (corners.bottom_left_x, corners.bottom_left_y) = Point(box.BottomLeft);
        (corners.top_left_x, corners.top_left_y) = Point(box.TopLeft);
        (corners.top_right_x, corners.top_right_y) = Point(box.TopRight);
        (corners.bottom_right_x, corners.bottom_right_y) = Point(box.BottomRight);
        return found;
    }

    internal static int gy_colr_get_paint_format(nint face, FT.FT_OpaquePaint paint)
    {
        Paint read;
        return FT_Get_Paint(face, paint, &read) != 0 ? read.Format : -1;
    }

    internal static bool gy_colr_get_paint_solid(nint face, FT.FT_OpaquePaint paint, out ushort paletteIndex, out int alpha)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_SOLID, out ColorIndex color);
        (paletteIndex, alpha) = (color.PaletteIndex, color.Alpha);
        return found;
    }

    internal static bool gy_colr_get_paint_layers(nint face, FT.FT_OpaquePaint paint, out FT.FT_LayerIterator layers) =>
        TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_COLR_LAYERS, out layers);

    internal static bool gy_colr_get_next_layer(nint face, ref FT.FT_LayerIterator layers, out FT.FT_OpaquePaint child)
    {
        var next = layers;
        FT.FT_OpaquePaint paint = default;
        var found = FT_Get_Paint_Layers(face, &next, &paint) != 0;
        if (found) layers = next;
        child = paint;
        return found;
    }

    internal static bool gy_colr_get_paint_glyph(nint face, FT.FT_OpaquePaint paint, out uint glyph, out FT.FT_OpaquePaint child)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_GLYPH, out PaintGlyph value);
        (glyph, child) = (value.Glyph, value.Child);
        return found;
    }

    internal static bool gy_colr_get_paint_colr_glyph(nint face, FT.FT_OpaquePaint paint, out uint glyph) =>
        TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_COLR_GLYPH, out glyph);

    internal static bool gy_colr_get_paint_translate(nint face, FT.FT_OpaquePaint paint, out int dx, out int dy, out FT.FT_OpaquePaint child)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_TRANSLATE, out PaintTransform value);
        (dx, dy, child) = ((int)value.A.Value, (int)value.B.Value, value.Child);
        return found;
    }

    internal static bool gy_colr_get_paint_scale(
        nint face, FT.FT_OpaquePaint paint, out int scaleX, out int scaleY, out int centerX, out int centerY, out FT.FT_OpaquePaint child)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_SCALE, out PaintTransform value);
        (scaleX, scaleY, centerX, centerY) = ((int)value.A.Value, (int)value.B.Value, (int)value.C.Value, (int)value.D.Value);
        child = value.Child;
        return found;
    }

    /// <summary>The angle counts whole turns: FreeType gives half-turns.</summary>
    internal static bool gy_colr_get_paint_rotate(
        nint face, FT.FT_OpaquePaint paint, out int angle, out int centerX, out int centerY, out FT.FT_OpaquePaint child)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_ROTATE, out PaintTransform value);
        (angle, centerX, centerY, child) = ((int)value.A.Value / 2, (int)value.B.Value, (int)value.C.Value, value.Child);
        return found;
    }

    /// <summary>The angles count whole turns, like those of a rotation.</summary>
    internal static bool gy_colr_get_paint_skew(
        nint face, FT.FT_OpaquePaint paint, out int skewX, out int skewY, out int centerX, out int centerY, out FT.FT_OpaquePaint child)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_SKEW, out PaintTransform value);
        (skewX, skewY, centerX, centerY) = ((int)value.A.Value / 2, (int)value.B.Value / 2, (int)value.C.Value, (int)value.D.Value);
        child = value.Child;
        return found;
    }

    internal static bool gy_colr_get_paint_transform(nint face, FT.FT_OpaquePaint paint, out FT.FT_Affine23 affine, out FT.FT_OpaquePaint child)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_TRANSFORM, out PaintTransform value);
        (affine.xx, affine.xy, affine.dx) = (value.A.Value, value.B.Value, value.C.Value);
        (affine.yx, affine.yy, affine.dy) = (value.D.Value, value.E.Value, value.F.Value);
        child = value.Child;
        return found;
    }

    internal static bool gy_colr_get_paint_composite(
        nint face, FT.FT_OpaquePaint paint, out int mode, out FT.FT_OpaquePaint backdrop, out FT.FT_OpaquePaint source)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_COMPOSITE, out PaintComposite value);
        (mode, backdrop, source) = (value.Mode, value.Backdrop, value.Source);
        return found;
    }

    internal static bool gy_colr_get_paint_linear_gradient(
        nint face, FT.FT_OpaquePaint paint, out int p0x, out int p0y, out int p1x, out int p1y, out int p2x, out int p2y, out int extend,
        out FT.FT_ColorStopIterator stops)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_LINEAR_GRADIENT, out LinearGradient value);
        (p0x, p0y) = Point(value.P0);
        (p1x, p1y) = Point(value.P1);
        (p2x, p2y) = Point(value.P2);
        (extend, stops) = (value.Line.Extend, value.Line.Stops);
        return found;
    }

    internal static bool gy_colr_get_paint_radial_gradient(
        nint face, FT.FT_OpaquePaint paint, out int c0x, out int c0y, out int r0, out int c1x, out int c1y, out int r1, out int extend,
        out FT.FT_ColorStopIterator stops)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_RADIAL_GRADIENT, out RadialGradient value);
        (c0x, c0y) = Point(value.C0);
        (c1x, c1y) = Point(value.C1);
        (r0, r1) = ((int)value.R0.Value, (int)value.R1.Value);
        (extend, stops) = (value.Line.Extend, value.Line.Stops);
        return found;
    }

    /// <summary>The angles are radians in 16.16 fixed point, counter-clockwise from the x axis.</summary>
    internal static bool gy_colr_get_paint_sweep_gradient(
        nint face, FT.FT_OpaquePaint paint, out int cx, out int cy, out int startAngle, out int endAngle, out int extend,
        out FT.FT_ColorStopIterator stops)
    {
        var found = TryGet(face, paint, FT.FT_COLR_PAINTFORMAT_SWEEP_GRADIENT, out SweepGradient value);
        (cx, cy) = Point(value.Center);
        (startAngle, endAngle) = (ToRadians(value.StartAngle), ToRadians(value.EndAngle));
        (extend, stops) = (value.Line.Extend, value.Line.Stops);
        return found;

        // -1 stands for 0 degrees, 1 for a full turn.
        static int ToRadians(CLong angle) => (int)((angle.Value + 65536) * Math.PI);
    }

    internal static bool gy_colr_get_colorstop(
        nint face, ref FT.FT_ColorStopIterator stops, out int offset, out ushort paletteIndex, out int alpha)
    {
        var next = stops;
        ColorStop stop = default;
        var found = FT_Get_Colorline_Stops(face, &stop, &next) != 0;
        if (found) stops = next;
        (offset, paletteIndex, alpha) = ((int)stop.Offset.Value, stop.Color.PaletteIndex, stop.Color.Alpha);
        return found;
    }

    static (int X, int Y) Point(Vector vector) => ((int)vector.X.Value, (int)vector.Y.Value);
}
