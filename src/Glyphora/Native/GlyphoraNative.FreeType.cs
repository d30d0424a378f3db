using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// The text library's entry points, one method each, over FreeType, HarfBuzz, zstd and a painter of its own.
/// <see cref="FT"/>, <see cref="HB"/>, <see cref="BL"/> and <see cref="Zstd"/> are the only callers.
/// </summary>
static unsafe partial class GlyphoraNative
{
    const int FormatBitmap = 0x62697473; // the tag "bits"
    const int SfntOS2 = 2;

    // FT_Long, FT_Pos and FT_Fixed are the C compiler's long: 8 bytes on Linux and macOS, 4 on Windows.
#pragma warning disable CS0649
    struct FaceRecord
    {
        public CLong NumFaces, FaceIndex, FaceFlags, StyleFlags, NumGlyphs;
        public byte* FamilyName, StyleName;
        public int NumFixedSizes;
        public BitmapSize* AvailableSizes;
        public int NumCharmaps;
        public void* Charmaps;
        public void* GenericData, GenericFinalizer;
        public CLong MinX, MinY, MaxX, MaxY;
        public ushort UnitsPerEm;
        public short Ascender, Descender, Height, MaxAdvanceWidth, MaxAdvanceHeight, UnderlinePosition, UnderlineThickness;
        public GlyphSlot* Glyph;
    }

    struct BitmapSize
    {
        public short Height, Width;
        public CLong Size, XPpem, YPpem;
    }

    struct Bitmap
    {
        public uint Rows, Width;
        public int Pitch;
        public byte* Buffer;
        public ushort NumGrays;
        public byte PixelMode, PaletteMode;
        public void* Palette;
    }

    struct Outline
    {
        public ushort ContourCount, PointCount;
        public Vector* Points;
        public byte* Tags;
        public ushort* Contours;
        public int Flags;
    }

    struct Vector
    {
        public CLong X, Y;
    }

    struct GlyphSlot
    {
        public void* Library, Face, Next;
        public uint GlyphIndex;
        public void* GenericData, GenericFinalizer;
        public CLong Width, Height, HoriBearingX, HoriBearingY, HoriAdvance, VertBearingX, VertBearingY, VertAdvance;
        public CLong LinearHoriAdvance, LinearVertAdvance;
        public Vector Advance;
        public int Format;
        public Bitmap Bitmap;
        public int BitmapLeft, BitmapTop;
        public Outline Outline;
    }

    struct OS2Table
    {
        public ushort Version;
        public short AverageCharWidth;
        public ushort WeightClass, WidthClass, Type;
        public short SubscriptXSize, SubscriptYSize, SubscriptXOffset, SubscriptYOffset;
        public short SuperscriptXSize, SuperscriptYSize, SuperscriptXOffset, SuperscriptYOffset;
        public short StrikeoutSize, StrikeoutPosition, FamilyClass;
        public fixed byte Panose[10];
        public CULong UnicodeRange1, UnicodeRange2, UnicodeRange3, UnicodeRange4;
        public fixed byte VendorId[4];
        public ushort Selection, FirstCharIndex, LastCharIndex;
        public short TypoAscender, TypoDescender, TypoLineGap;
        public ushort WinAscent, WinDescent;
        public CULong CodePageRange1, CodePageRange2;
        public short XHeight, CapHeight;
    }

    struct OutlineFunctions
    {
        public delegate* unmanaged<Vector*, void*, int> MoveTo, LineTo;
        public delegate* unmanaged<Vector*, Vector*, void*, int> ConicTo;
        public delegate* unmanaged<Vector*, Vector*, Vector*, void*, int> CubicTo;
        public int Shift;
        public CLong Delta;
    }
#pragma warning restore CS0649

    [LibraryImport("freetype")] private static partial int FT_Init_FreeType(out nint library);
    [LibraryImport("freetype")] private static partial int FT_Done_FreeType(nint library);
    [LibraryImport("freetype")] private static partial int FT_New_Memory_Face(nint library, nint data, CLong size, CLong faceIndex, out nint face);
    [LibraryImport("freetype")] private static partial int FT_Done_Face(nint face);
    [LibraryImport("freetype")] private static partial uint FT_Get_Char_Index(nint face, CULong codePoint);
    [LibraryImport("freetype")] private static partial int FT_Set_Pixel_Sizes(nint face, uint width, uint height);
    [LibraryImport("freetype")] private static partial int FT_Select_Size(nint face, int strike);
    [LibraryImport("freetype")] private static partial int FT_Load_Glyph(nint face, uint glyph, int flags);
    [LibraryImport("freetype")] private static partial int FT_Render_Glyph(nint slot, int mode);
    [LibraryImport("freetype")] private static partial nint FT_Get_Sfnt_Table(nint face, int tag);
    [LibraryImport("freetype")] private static partial int FT_Outline_Decompose(Outline* outline, OutlineFunctions* functions, void* user);
    [LibraryImport("freetype")] private static partial int FT_Outline_Get_Bitmap(nint library, Outline* outline, Bitmap* bitmap);
    [LibraryImport("freetype")] private static partial int FT_Set_Var_Design_Coordinates(nint face, uint count, CLong* coordinates);
    [LibraryImport("freetype")] private static partial int FT_Palette_Data_Get(nint face, FT.FT_Palette_Data* palette);
    [LibraryImport("freetype")] private static partial int FT_Palette_Select(nint face, ushort index, nint* colors);

    static GlyphSlot* Slot(nint face) => ((FaceRecord*)face)->Glyph;

    internal static int gy_ft_init(out nint library) => FT_Init_FreeType(out library);

    internal static int gy_ft_done(nint library) => FT_Done_FreeType(library);

    internal static int gy_ft_new_memory_face(nint library, nint data, nint size, nint faceIndex, out nint face) =>
        FT_New_Memory_Face(library, data, new CLong(size), new CLong(faceIndex), out face);

    internal static int gy_ft_done_face(nint face) => FT_Done_Face(face);

    internal static uint gy_ft_get_char_index(nint face, nuint codePoint) => FT_Get_Char_Index(face, new CULong(codePoint));

    internal static int gy_ft_set_pixel_sizes(nint face, uint width, uint height) => FT_Set_Pixel_Sizes(face, width, height);

    internal static int gy_ft_select_size(nint face, int strike) => FT_Select_Size(face, strike);

    internal static int gy_ft_load_glyph(nint face, uint glyph, int flags) => FT_Load_Glyph(face, glyph, flags);

    internal static nint gy_ft_get_glyph_slot(nint face) => (nint)Slot(face);

    internal static int gy_ft_render_glyph(nint slot, int mode) => FT_Render_Glyph(slot, mode);

    /// <summary>Font units after an unscaled load. A rendered glyph gives its left edge in whole pixels, all else in 1/64 pixel.</summary>
    internal static void gy_ft_get_glyph_metrics(
        nint face, out int width, out int height, out int bearingX, out int bearingY, out int advanceX, out int advanceY)
    {
        var slot = Slot(face);
        width = (int)slot->Width.Value;
        height = (int)slot->Height.Value;
        bearingX = slot->Format == FormatBitmap ? slot->BitmapLeft : (int)slot->HoriBearingX.Value;
        bearingY = (int)slot->HoriBearingY.Value;
        advanceX = (int)slot->HoriAdvance.Value;
        advanceY = (int)slot->Advance.Y.Value;
    }

    internal static void gy_ft_get_bitmap_info(nint face, out int width, out int height, out int pitch, out int pixelMode, out nint buffer)
    {
        ref var bitmap = ref Slot(face)->Bitmap;
        width = (int)bitmap.Width;
        height = (int)bitmap.Rows;
        pitch = bitmap.Pitch;
        pixelMode = bitmap.PixelMode;
        buffer = (nint)bitmap.Buffer;
    }

    internal static int gy_ft_get_bitmap_top(nint face) => Slot(face)->BitmapTop;

    internal static void gy_ft_get_face_info(
        nint face, out long faceFlags, out int numGlyphs, out int unitsPerEm, out int numFixedSizes, out int numFaces, out int faceIndex,
        out short ascender, out short descender, out short height)
    {
        var record = (FaceRecord*)face;
        faceFlags = record->FaceFlags.Value;
        numGlyphs = (int)record->NumGlyphs.Value;
        unitsPerEm = record->UnitsPerEm;
        numFixedSizes = record->NumFixedSizes;
        numFaces = (int)record->NumFaces.Value;
        faceIndex = (int)record->FaceIndex.Value & 0xFFFF; // a named instance sits in the upper half
        ascender = record->Ascender;
        descender = record->Descender;
        height = record->Height;
    }

    internal static int gy_ft_get_extended_face_info(
        nint face, out short capHeight, out short xHeight, out short superscriptYOffset, out short superscriptYSize,
        out short subscriptYOffset, out short subscriptYSize, out short strikeoutPosition, out short strikeoutSize,
        out short underlinePosition, out short underlineThickness, out nint familyName, out nint styleName,
        out short weightClass, out int styleFlags, out short typoAscender, out short typoDescender, out short typoLineGap,
        out ushort winAscent, out ushort winDescent, out ushort fsSelection)
    {
        var record = (FaceRecord*)face;
        underlinePosition = record->UnderlinePosition;
        underlineThickness = record->UnderlineThickness;
        familyName = (nint)record->FamilyName;
        styleName = (nint)record->StyleName;
        styleFlags = (int)record->StyleFlags.Value & 0xFFFF; // the upper half counts named instances

        var table = (OS2Table*)FT_Get_Sfnt_Table(face, SfntOS2);
        var found = table is not null && table->Version != 0xFFFF;
        var os2 = found ? *table : default;
        capHeight = os2.CapHeight;
        xHeight = os2.XHeight;
        superscriptYOffset = os2.SuperscriptYOffset;
        superscriptYSize = os2.SuperscriptYSize;
        subscriptYOffset = os2.SubscriptYOffset;
        subscriptYSize = os2.SubscriptYSize;
        strikeoutPosition = os2.StrikeoutPosition;
        strikeoutSize = os2.StrikeoutSize;
        weightClass = (short)os2.WeightClass;
        typoAscender = os2.TypoAscender;
        typoDescender = os2.TypoDescender;
        typoLineGap = os2.TypoLineGap;
        winAscent = os2.WinAscent;
        winDescent = os2.WinDescent;
        fsSelection = os2.Selection;
        return found ? 1 : 0;
    }

    internal static int gy_ft_get_fixed_size(nint face, int strike) => Strike(face, strike) is var size && size is null ? 0 : size->Height;

    internal static int gy_ft_get_fixed_size_ppem(nint face, int strike) =>
        Strike(face, strike) is var size && size is null ? 0 : (int)(size->YPpem.Value + 32) >> 6;

    static BitmapSize* Strike(nint face, int strike)
    {
        var record = (FaceRecord*)face;
        return (uint)strike < (uint)record->NumFixedSizes ? record->AvailableSizes + strike : null;
    }

    internal static int gy_ft_set_var_design_coordinates(nint face, uint count, int* coordinates)
    {
        var wide = stackalloc CLong[(int)Math.Min(count, 64)];
        if (count > 64) return 6; // FreeType's own "invalid argument"; no font has that many axes
        for (var i = 0; i < count; i++) wide[i] = new CLong(coordinates[i]);
        return FT_Set_Var_Design_Coordinates(face, count, wide);
    }

    internal static int gy_ft_palette_data_get(nint face, out FT.FT_Palette_Data palette)
    {
        fixed (FT.FT_Palette_Data* target = &palette)
        {
            *target = default;
            return FT_Palette_Data_Get(face, target);
        }
    }

    internal static int gy_ft_palette_select(nint face, ushort index, out nint colors)
    {
        nint selected = 0;
        var error = FT_Palette_Select(face, index, &selected);
        colors = selected;
        return error;
    }

    /// <summary>What one outline walk writes, as quadratic curves of 8 floats, of which the last two stay 0.</summary>
    ref struct CurveSink
    {
        public float* Curves;
        public int* Types;
        public int* Contours;
        public int CurveCount, CurveCapacity, ContourCount, ContourCapacity, FirstCurve;
        public float X, Y, StartX, StartY;
        public bool IsOpen;

        public int Add(float controlX, float controlY, float x, float y, int type)
        {
            if (CurveCount == CurveCapacity) return OutlineTooLarge;
            var curve = Curves + CurveCount * 8;
            (curve[0], curve[1], curve[2], curve[3]) = (X, Y, controlX, controlY);
            (curve[4], curve[5], curve[6], curve[7]) = (x, y, 0, 0);
            Types[CurveCount++] = type;
            (X, Y) = (x, y);
            return 0;
        }

        public int AddLine(float x, float y) => x == X && y == Y ? 0 : Add((X + x) / 2, (Y + y) / 2, x, y, CurveLine);

        public int CloseContour()
        {
            if (!IsOpen) return 0;
            IsOpen = false;
            var error = AddLine(StartX, StartY);
            if (error != 0 || CurveCount == FirstCurve) return error;
            if (ContourCount == ContourCapacity) return TooManyContours;
            Contours[ContourCount++] = CurveCount - 1;
            FirstCurve = CurveCount;
            return 0;
        }
    }

    /// <summary>The curve buffer is full: the same call with a larger one succeeds.</summary>
    internal const int OutlineTooLarge = -2;
    /// <summary>The contour buffer is full.</summary>
    internal const int TooManyContours = -3;

    const int CurveLine = 2, CurveConic = 3, CurveCubicPart = 4;

    /// <summary>The unscaled outline as quadratic curves in font units: a line has its control point at its middle, a cubic becomes 2 to 4 curves.</summary>
    internal static int gy_ft_outline_decompose(
        nint face, uint glyph, float* curves, int* types, out int curveCount, int curveCapacity,
        int* contours, out int contourCount, int contourCapacity,
        out int bearingX, out int bearingY, out int advanceX, out int width, out int height)
    {
        (curveCount, contourCount, bearingX, bearingY, advanceX, width, height) = (0, 0, 0, 0, 0, 0, 0);
        var error = FT_Load_Glyph(face, glyph, FT.LOAD_NO_SCALE | FT.LOAD_NO_BITMAP);
        if (error != 0) return error;

        var slot = Slot(face);
        bearingX = (int)slot->HoriBearingX.Value;
        bearingY = (int)slot->HoriBearingY.Value;
        advanceX = (int)slot->HoriAdvance.Value;
        width = (int)slot->Width.Value;
        height = (int)slot->Height.Value;

        var sink = new CurveSink
        {
            Curves = curves, Types = types, Contours = contours, CurveCapacity = curveCapacity, ContourCapacity = contourCapacity,
        };
        var functions = new OutlineFunctions { MoveTo = &MoveTo, LineTo = &LineTo, ConicTo = &ConicTo, CubicTo = &CubicTo };
        error = FT_Outline_Decompose(&slot->Outline, &functions, &sink);
        if (error == 0) error = sink.CloseContour();
        if (error != 0) return error;
        curveCount = sink.CurveCount;
        contourCount = sink.ContourCount;
        return 0;
    }

    [UnmanagedCallersOnly]
    static int MoveTo(Vector* to, void* user)
    {
        ref var sink = ref *(CurveSink*)user;
        var error = sink.CloseContour();
        (sink.X, sink.Y) = (to->X.Value, to->Y.Value);
        (sink.StartX, sink.StartY) = (sink.X, sink.Y);
        sink.IsOpen = true;
        return error;
    }

    [UnmanagedCallersOnly]
    static int LineTo(Vector* to, void* user) => ((CurveSink*)user)->AddLine(to->X.Value, to->Y.Value);

    [UnmanagedCallersOnly]
    static int ConicTo(Vector* control, Vector* to, void* user) =>
        ((CurveSink*)user)->Add(control->X.Value, control->Y.Value, to->X.Value, to->Y.Value, CurveConic);

    [UnmanagedCallersOnly]
    static int CubicTo(Vector* control1, Vector* control2, Vector* to, void* user)
    {
        ref var sink = ref *(CurveSink*)user;
        float x0 = sink.X, y0 = sink.Y, x1 = control1->X.Value, y1 = control1->Y.Value;
        float x2 = control2->X.Value, y2 = control2->Y.Value, x3 = to->X.Value, y3 = to->Y.Value;

        // A cubic is off its best quadratic by sqrt(3)/36 of its third difference, and by an eighth of that in each half.
        var bend = new System.Numerics.Vector2(x3 - 3 * x2 + 3 * x1 - x0, y3 - 3 * y2 + 3 * y1 - y0).Length() * 0.0481f;
        var parts = bend <= 4 ? 2 : bend <= 13.5f ? 3 : 4;
        for (var i = 0; i < parts; i++)
        {
            float a = (float)i / parts, b = (float)(i + 1) / parts;
            var (startX, startSlopeX) = Cubic(x0, x1, x2, x3, a);
            var (startY, startSlopeY) = Cubic(y0, y1, y2, y3, a);
            var (endX, endSlopeX) = i == parts - 1 ? (x3, 3 * (x3 - x2)) : Cubic(x0, x1, x2, x3, b);
            var (endY, endSlopeY) = i == parts - 1 ? (y3, 3 * (y3 - y2)) : Cubic(y0, y1, y2, y3, b);
            // The control point of the closest quadratic, written with the part's end points and slopes.
            var step = (b - a) / 4;
            var error = sink.Add(
                (startX + endX) / 2 + (startSlopeX - endSlopeX) * step, (startY + endY) / 2 + (startSlopeY - endSlopeY) * step,
                endX, endY, CurveCubicPart);
            if (error != 0) return error;
        }
        return 0;
    }

    static (float Value, float Slope) Cubic(float p0, float p1, float p2, float p3, float t)
    {
        var s = 1 - t;
        return (s * s * s * p0 + 3 * s * s * t * p1 + 3 * s * t * t * p2 + t * t * t * p3,
            3 * (s * s * (p1 - p0) + 2 * s * t * (p2 - p1) + t * t * (p3 - p2)));
    }
}
