/*
 * Holds the constants and structs that pass between FT and the native library. Palette data,
 * paints, iterators, the clip box and the affine cross as whole structs, and FT_Color is read
 * straight from native memory, so their field order and sizes must match the native side. The
 * face, metrics and bitmap records are filled field by field through separate out arguments, so
 * their layout is free.
 */
namespace Halvane;

// FreeType's values, and the records in which the answers come.
static partial class FT
{
    /// <summary>
    /// Each flag is a single bit of faceFlags, to be tested with a mask, since a face can have
    /// several at once.
    /// </summary>
    public const int FACE_FLAG_SCALABLE = 1;
    public const int FACE_FLAG_SFNT = 8;
    public const int FACE_FLAG_KERNING = 64;
    public const int FACE_FLAG_COLOR = 16384;
    public const int FACE_FLAG_SVG = 65536;
    public const int FACE_FLAG_SBIX = 131072;

    /// <summary>
    /// Load flags are bits too and can be combined. LOAD_NO_SCALE gives font units, and with it
    /// FreeType loads no bitmap.
    /// </summary>
    public const int LOAD_DEFAULT = 0;
    public const int LOAD_NO_SCALE = 1;
    public const int LOAD_RENDER = 4;
    public const int LOAD_NO_BITMAP = 8;
    public const int LOAD_COLOR = 1048576;

    public const int RENDER_MODE_NORMAL = 0;

    /// <summary>
    /// Mono has 8 pixels a byte with the leftmost in the highest bit, gray one byte a pixel, and
    /// BGRA four with premultiplied colours. Convert refuses other modes.
    /// </summary>
    public const int PIXEL_MODE_MONO = 1;
    public const int PIXEL_MODE_GRAY = 2;
    public const int PIXEL_MODE_BGRA = 7;

    /// <summary>
    /// The gaps are COLR's variable and special forms, which FreeType reports under these base
    /// numbers: a scale around a centre also comes as 16.
    /// </summary>
    public const int FT_COLR_PAINTFORMAT_COLR_LAYERS = 1;
    public const int FT_COLR_PAINTFORMAT_SOLID = 2;
    public const int FT_COLR_PAINTFORMAT_LINEAR_GRADIENT = 4;
    public const int FT_COLR_PAINTFORMAT_RADIAL_GRADIENT = 6;
    public const int FT_COLR_PAINTFORMAT_SWEEP_GRADIENT = 8;
    public const int FT_COLR_PAINTFORMAT_GLYPH = 10;
    public const int FT_COLR_PAINTFORMAT_COLR_GLYPH = 11;
    public const int FT_COLR_PAINTFORMAT_TRANSFORM = 12;
    public const int FT_COLR_PAINTFORMAT_TRANSLATE = 14;
    public const int FT_COLR_PAINTFORMAT_SCALE = 16;
    public const int FT_COLR_PAINTFORMAT_ROTATE = 24;
    public const int FT_COLR_PAINTFORMAT_SKEW = 28;
    public const int FT_COLR_PAINTFORMAT_COMPOSITE = 32;

    /// <summary>
    /// Multiply sits at 23 here, so screen to exclusion are one lower than in BL: screen is 13 here
    /// and 14 there. Only plus and the four HSL modes have the same number in both.
    /// </summary>
    public const int FT_COLR_COMPOSITE_CLEAR = 0;
    public const int FT_COLR_COMPOSITE_SRC = 1;
    public const int FT_COLR_COMPOSITE_DEST = 2;
    public const int FT_COLR_COMPOSITE_SRC_OVER = 3;
    public const int FT_COLR_COMPOSITE_DEST_OVER = 4;
    public const int FT_COLR_COMPOSITE_SRC_IN = 5;
    public const int FT_COLR_COMPOSITE_DEST_IN = 6;
    public const int FT_COLR_COMPOSITE_SRC_OUT = 7;
    public const int FT_COLR_COMPOSITE_DEST_OUT = 8;
    public const int FT_COLR_COMPOSITE_SRC_ATOP = 9;
    public const int FT_COLR_COMPOSITE_DEST_ATOP = 10;
    public const int FT_COLR_COMPOSITE_XOR = 11;
    public const int FT_COLR_COMPOSITE_PLUS = 12;
    public const int FT_COLR_COMPOSITE_SCREEN = 13;
    public const int FT_COLR_COMPOSITE_OVERLAY = 14;
    public const int FT_COLR_COMPOSITE_DARKEN = 15;
    public const int FT_COLR_COMPOSITE_LIGHTEN = 16;
    public const int FT_COLR_COMPOSITE_COLOR_DODGE = 17;
    public const int FT_COLR_COMPOSITE_COLOR_BURN = 18;
    public const int FT_COLR_COMPOSITE_HARD_LIGHT = 19;
    public const int FT_COLR_COMPOSITE_SOFT_LIGHT = 20;
    public const int FT_COLR_COMPOSITE_DIFFERENCE = 21;
    public const int FT_COLR_COMPOSITE_EXCLUSION = 22;
    public const int FT_COLR_COMPOSITE_MULTIPLY = 23;
    public const int FT_COLR_COMPOSITE_HSL_HUE = 24;
    public const int FT_COLR_COMPOSITE_HSL_SATURATION = 25;
    public const int FT_COLR_COMPOSITE_HSL_COLOR = 26;
    public const int FT_COLR_COMPOSITE_HSL_LUMINOSITY = 27;

    public struct FaceInfo
    {
        public int numFaces, faceIndex;
        public long faceFlags;
        /// <summary>
        /// numFixedSizes counts the bitmap strikes, which GetFixedSize takes as 0 up to one less.
        /// </summary>
        public int numGlyphs, unitsPerEm, numFixedSizes;
        /// <summary>In font units.</summary>
        public short ascender, descender, height;

        public readonly bool IsScalable => (faceFlags & FACE_FLAG_SCALABLE) != 0;
        public readonly bool HasColor => (faceFlags & FACE_FLAG_COLOR) != 0;
        public readonly bool HasSVG => (faceFlags & FACE_FLAG_SVG) != 0;
        public readonly bool HasSbix => (faceFlags & FACE_FLAG_SBIX) != 0;
    }

    /// <summary>Names and the values of the OS/2 table, which stay 0 without one.</summary>
    public struct ExtendedFaceInfo
    {
        public string? familyName, styleName;
        public short capHeight, xHeight, superscriptYOffset, superscriptYSize, subscriptYOffset, subscriptYSize;
        public short strikeoutPosition, strikeoutSize, underlinePosition, underlineThickness, weightClass;
        public int styleFlags;
        public short typoAscender, typoDescender, typoLineGap;
        public ushort winAscent, winDescent, fsSelection;
        /// <summary>
        /// Tells a value that is really 0 from one that is 0 because the table is absent.
        /// </summary>
        public bool hasOS2;
    }

    /// <summary>
    /// Of the glyph in the face's slot. Font units after an unscaled load; else the left bearing of a bitmap counts whole pixels
    /// and everything else 1/64 pixel.
    /// </summary>
    public struct GlyphMetrics
    {
        /// <summary>
        /// After a scaled load, an advance of 640 is 10 pixels; after an unscaled one it is 640
        /// font units. The numbers do not show which, so the caller must know how the glyph was
        /// loaded.
        /// </summary>
        public int width, height, bearingX, bearingY, advanceX, advanceY;
    }

    public struct BitmapData
    {
        /// <summary>The pitch is the number of bytes from one row to the next.</summary>
        public int width, height, pitch, pixelMode;
        /// <summary>
        /// Belongs to the face's glyph slot, so copy the pixels before the next glyph is loaded.
        /// Row y starts at buffer + y * pitch; the pitch can exceed the width in bytes, and is
        /// negative when the rows are stored bottom up.
        /// </summary>
        public nint buffer;
    }

    public struct FT_Palette_Data
    {
        public ushort num_palettes;
        /// <summary>
        /// Arrays with one item for each palette; a pointer is 0 when the font leaves that
        /// information out.
        /// </summary>
        public nint palette_name_ids, palette_flags;
        public ushort num_palette_entries;
        public nint palette_entry_name_ids;
    }

    public struct FT_Color
    {
        public byte blue, green, red, alpha;

        /// <summary>
        /// Blue ends up in the lowest byte: red 0x12, green 0x34, blue 0x56 and alpha 0xFF give
        /// 0xFF123456.
        /// </summary>
        public readonly uint ToRGBA32() => blue | (uint)green << 8 | (uint)red << 16 | (uint)alpha << 24;
    }

    /// <summary>One node of a colour glyph's paint graph.</summary>
    public struct FT_OpaquePaint
    {
        /// <summary>
        /// Points into the font's data, so a paint must not be used after its face is unloaded.
        /// </summary>
        public nint p;
        public byte insert_root_transform;
    }

    public struct FT_LayerIterator
    {
        /// <summary>
        /// The getter moves layer and p forward in the caller's own struct, so pass the same
        /// variable each time; a copy keeps its own place.
        /// </summary>
        public uint num_layers, layer;
        public nint p;
    }

    public struct FT_ColorStopIterator
    {
        public uint num_color_stops, current_color_stop;
        public nint p;
        public byte read_variable;
    }

    /// <summary>In 1/64 pixel.</summary>
    public struct FT_ClipBox
    {
        /// <summary>
        /// All four corners are given because a transform can turn the box; an upright extent needs
        /// the smallest and largest of each coordinate. A value of 640 is 10 pixels.
        /// </summary>
        public int bottom_left_x, bottom_left_y, top_left_x, top_left_y, top_right_x, top_right_y, bottom_right_x, bottom_right_y;
    }

    /// <summary>16.16 fixed point.</summary>
    public struct FT_Affine23
    {
        /// <summary>
        /// x becomes xx * x + xy * y + dx, and y becomes yx * x + yy * y + dy. A factor of 1 is
        /// 65536.
        /// </summary>
        public nint xx, xy, dx, yx, yy, dy;
    }
}
